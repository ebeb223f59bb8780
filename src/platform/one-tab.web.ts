/** Runs `work` in one tab of the browser at a time. Pages without encryption have no locks; there it runs at once. */
export const inOneTab = async (work: () => Promise<void>): Promise<void> =>
  navigator.locks ? navigator.locks.request("session", work) : work();
