/*
 * Checks which control successorOf picks once an element is gone. Each test writes a small page,
 * removes part of it with lose and passes the result on.
 */
import { afterEach, expect, test } from "vitest";
import { successorOf } from "./focus-successor";

const element = (id: string) => {
  const found = document.getElementById(id);
  if (!found) throw new Error(`no ${id}`);
  return found;
};

function page(html: string) {
  document.body.innerHTML = html;
}

afterEach(() => page(""));

const control = (id: string) => `<i id="${id}" tabindex="0"></i>`;

/** Takes the element away as a component does that is no longer drawn. */
function lose(id: string, focusedId = id) {
  const focused = element(focusedId);
  const gone = element(id);
  // Read before the removal, since a removed element has no siblings or parent left.
  const gap = gone.nextElementSibling ?? gone.previousElementSibling ?? gone.parentElement;
  gone.remove();
  // Each page therefore needs a control with the id "before", or element throws.
  return { control: focused, gap, focusedBefore: [element("before")] };
}

const ZONE = 'data-focus-guide="auto"';

test("a control's neighbours come before what had focus earlier", () => {
  page(`${control("before")}<div ${ZONE}>${control("a")}${control("b")}</div>`);
  expect(successorOf(lose("a"), document.body)?.id).toBe("b");
});

// The removed zone is itself a guide, so the search has left it and takes "before", though "other"
// comes first on the page.
test("what had focus earlier follows when a whole zone goes", () => {
  page(`${control("other")}${control("before")}<div id="zone" ${ZONE}>${control("a")}${control("b")}</div>`);
  expect(successorOf(lose("zone", "a"), document.body)?.id).toBe("before");
});

test("a place that went as well is no way back", () => {
  page(`${control("before")}<div id="outer"><div id="row">${control("a")}</div>${control("b")}</div>`);
  // The gap is "b", which then goes with "outer", so no connected place remains below the body.
  const lost = lose("row", "a");
  element("outer").remove();
  expect(successorOf(lost, document.body)?.id).toBe("before");
});
