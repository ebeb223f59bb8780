import { expect, test, vi } from "vitest";
import { createHandlerStack } from "./handler-stack";
import { createRemoteDispatcher } from "./remote-dispatcher";

test("the newest handler is asked first, and only true takes an action", () => {
  const remote = createRemoteDispatcher();
  const asked: string[] = [];
  const answering = (name: string, answer: unknown) => () => {
    asked.push(name);
    return answer;
  };
  remote.add(answering("oldest", true));
  remote.add(answering("taker", true));
  for (const answer of [1, "yes", {}, false, undefined]) remote.add(answering(String(answer), answer));

  expect(remote.dispatch("select")).toBe("handled");
  expect(asked).toEqual(["undefined", "false", "[object Object]", "yes", "1", "taker"]);
});

test("handlers may come and go while they are asked", () => {
  const stack = createHandlerStack<string>();
  const late = vi.fn(() => true);
  const removed = vi.fn(() => true);
  const remove = stack.add(removed);
  stack.add(() => {
    remove();
    stack.add(late);
  });

  expect(stack.dispatch("now")).toBe(true);
  expect(removed).toHaveBeenCalledOnce();
  expect(late).not.toHaveBeenCalled();
  expect(stack.dispatch("later")).toBe(true);
  expect(late).toHaveBeenCalledOnce();
});

test("a handler that was added twice leaves one place at a time", () => {
  const stack = createHandlerStack<string>();
  const asked: string[] = [];
  const twice = () => void asked.push("twice");
  const removeFirst = stack.add(twice);
  stack.add(() => void asked.push("between"));
  stack.add(twice);

  removeFirst();
  removeFirst();
  stack.dispatch("now");
  expect(asked).toEqual(["between", "twice"]);
});

test("Back that nobody takes goes back, or leaves where it can't", () => {
  const remote = createRemoteDispatcher();
  const navigation = { canGoBack: vi.fn(() => true), goBack: vi.fn() };
  expect(remote.dispatch("back")).toBe("exit");

  remote.setNavigation(navigation);
  expect(remote.dispatch("back")).toBe("handled");
  expect(navigation.goBack).toHaveBeenCalledOnce();
  expect(remote.dispatch("select")).toBe("unhandled");

  navigation.canGoBack.mockReturnValue(false);
  expect(remote.dispatch("back")).toBe("exit");
  expect(navigation.goBack).toHaveBeenCalledOnce();
});
