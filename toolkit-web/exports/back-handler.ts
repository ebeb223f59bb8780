import { createHandlerStack } from "vyx-common/tv";

const handlers = createHandlerStack<void>();

const BackHandler = {
  addEventListener: (_type: "hardwareBackPress", handler: () => boolean | null | undefined) => ({
    remove: handlers.add(handler),
  }),
  /** A page can't close itself, so it only says that the application would be gone. */
  exitApp() {
    document.documentElement.dataset.appExited = "true";
  },
};

/** Asks the newest handler first; the application is left when none takes the press. */
export function pressBack() {
  if (!handlers.dispatch()) BackHandler.exitApp();
}

export default BackHandler;
