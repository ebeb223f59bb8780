import { act } from "react";
import { beforeEach, expect, it } from "vitest";
import { render } from "../../toolkit-web/testing";
import type { ApiClient } from "../models/service";
import { ApiProvider } from "./api-provider";
import { useKidsPolicy } from "./use-kids-policy";

interface Request {
  profileId: string;
  answer(policy: unknown): Promise<void>;
  fail(error: Error): Promise<void>;
}

let requests: Request[];
let seen: ReturnType<typeof useKidsPolicy>;
beforeEach(() => {
  requests = [];
});

// It responds even when it is cancelled, as a late response would arrive.
const client = {
  getProfilePolicy: (profileId: string) =>
    new Promise((resolve, reject) => {
      requests.push({
        profileId,
        answer: (policy) => act(async () => resolve(policy)),
        fail: (error) => act(async () => reject(error)),
      });
    }),
} as unknown as ApiClient;

function Screen({ profileId }: { profileId?: string }) {
  seen = useKidsPolicy(profileId);
  return null;
}

const tree = (profileId?: string) => (
  <ApiProvider client={client}>
    <Screen profileId={profileId} />
  </ApiProvider>
);

it("asks nothing without a profile", async () => {
  await render(tree());
  expect(seen).toMatchObject({ policy: null, loading: false });
  expect(requests).toHaveLength(0);
});

it("never shows one profile's policy for another", async () => {
  const { rerender } = await render(tree("a"));
  expect(seen).toMatchObject({ policy: null, loading: true });
  await rerender(tree("b"));
  await requests[0]?.answer("policy a");
  expect(seen).toMatchObject({ policy: null, loading: true });
  await requests[1]?.answer("policy b");
  expect(seen).toMatchObject({ policy: "policy b", loading: false });
});

it("keeps the policy while it loads again, also when that fails", async () => {
  await render(tree("a"));
  await requests[0]?.answer("policy a");
  await act(async () => seen.reload());
  expect(seen).toMatchObject({ policy: "policy a", loading: true });
  const error = new Error("down");
  await requests[1]?.fail(error);
  expect(seen).toMatchObject({ policy: "policy a", loading: false, error });
  await act(async () => seen.reload());
  await requests[2]?.answer("newer");
  expect(seen).toMatchObject({ policy: "newer", error: undefined });
});
