/** Tells whether a dialog or sheet is open. The page behind it then ignores its own keyboard shortcuts. */
export const isDialogOpen = () => document.querySelector('[role$=dialog][data-open]') !== null;

/** CSS selector for the buttons that close open sheets and menus. */
const closers =
  '[role$=dialog][data-open] [aria-label=Fechar], [aria-haspopup=menu][aria-expanded=true]';

const closerOnTop = () => [...document.querySelectorAll<HTMLElement>(closers)].at(-1);

export const isSheetOrMenuOpen = () => closerOnTop() !== undefined;

/** Closes the topmost sheet or menu by clicking its own button, so that the sheet can ask about unsaved work first. */
export const closeTopSheetOrMenu = () => closerOnTop()?.click();
