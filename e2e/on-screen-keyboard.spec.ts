import { type Application, expect, test } from "./scenario";

const KEYBOARD_HEIGHT = 300;

/** Opens over the page while a text field has focus, as a phone's keyboard does, and leaves the window as it is. */
function openKeyboard(keyboardHeight: number) {
  let isOpen = false;
  Object.defineProperty(VisualViewport.prototype, "height", {
    get: () => innerHeight - (isOpen ? keyboardHeight : 0),
  });
  const follow = () =>
    setTimeout(() => {
      isOpen = document.activeElement?.matches("input") === true;
      visualViewport?.dispatchEvent(new Event("resize"));
    }, 100);
  addEventListener("focusin", follow);
  addEventListener("focusout", follow);
}

/** How much of a control the keyboard covers, or the page's upper edge cuts off. */
const hiddenPartOf = (phone: Application, testID: string) =>
  phone.byId(testID).evaluate((control, keyboardHeight) => {
    const { top, bottom } = control.getBoundingClientRect();
    return Math.max(0, bottom - (innerHeight - keyboardHeight), -top);
  }, KEYBOARD_HEIGHT);

async function expectAboveKeyboard(phone: Application, ...testIDs: string[]) {
  for (const testID of testIDs)
    await expect.poll(() => hiddenPartOf(phone, testID), { message: testID }).toBe(0);
}

for (const locale of ["en", "ar"] as const) {
  test(`the keyboard covers neither a field nor its form's button, in ${locale}`, async ({
    phone,
    service,
  }) => {
    await phone.page.addInitScript(openKeyboard, KEYBOARD_HEIGHT);
    await phone.open("/signin", { locale });
    await phone.page.setViewportSize({ width: 360, height: 640 });
    await phone.byId("signin-identifier").click();
    await expectAboveKeyboard(phone, "signin-identifier", "signin-continue");
    await phone.page.keyboard.type("newcomer@example.com");
    await phone.byId("signin-continue").click();
    await phone.expectFocus("verify-digit-1");
    await expectAboveKeyboard(phone, "verify-digit-1", "verify-submit");

    await phone.page.keyboard.type("123456");
    await phone.byId("create-password").click();
    await expectAboveKeyboard(phone, "create-password");

    await service.signIn();
    await phone.open("/account/profiles/edit", { locale });
    await phone.page.setViewportSize({ width: 360, height: 640 });
    await phone.byId("edit-pin-lock").click();
    await phone.byId("edit-pin").click();
    await expectAboveKeyboard(phone, "edit-pin", "edit-save");
    await phone.byId("edit-name").click();
    await expectAboveKeyboard(phone, "edit-name");
  });
}
