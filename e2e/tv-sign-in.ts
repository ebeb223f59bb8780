import type { Application } from "./scenario";

export const CODE = "123456";

export const control = (target: string) => `tv.TvSignIn.${target}`;

/** Types into the focused field with the remote's keyboard, which then closes. */
export async function typeInto(tv: Application, target: string, text: string) {
  await tv.expectFocus(control(target));
  await tv.press("select");
  await tv.page.keyboard.press("Control+A");
  await tv.page.keyboard.type(text);
  await tv.press("select");
  // The field takes its focus back from the keyboard, sooner than a thumb finds the next key.
  await tv.page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 100)));
  await tv.expectFocus(control(target));
}

export async function askForCode(tv: Application, identifier: string) {
  await typeInto(tv, "identifier", identifier);
  await tv.press("down");
  await tv.expectFocus(control("sendCode"));
  await tv.press("select");
  await tv.expectFocus(control("code"));
}

export async function enterCode(tv: Application, code = CODE) {
  await typeInto(tv, "code", code);
  await tv.press("down");
  await tv.expectFocus(control("verify"));
  await tv.press("select");
}
