import { createListeners } from "../listeners";

const listeners = createListeners<void>();

const BackHandler = {
  addEventListener: (_type: "hardwareBackPress", handler: () => boolean | null | undefined) =>
    listeners.add(handler),
  /** A page can't close itself, so it only says that the application would be gone. */
  exitApp() {
    document.documentElement.dataset.appExited = "true";
  },
};

/** Asks the newest handler first; the application is left when none takes the press. */
export function pressBack() {
  const taken = listeners
    .all()
    .reverse()
    .some((handler) => handler() === true);
  if (!taken) BackHandler.exitApp();
}

export default BackHandler;
