/** Whether the application draws the system's navigation bar itself. Android does. */
export const ownsNavigationBar = (): boolean => false;

export function initNavigationBar(): void {}
export function setNavigationBarButtons(_style: "light" | "dark"): void {}
export function setNavigationBarHidden(_hidden: boolean): void {}
