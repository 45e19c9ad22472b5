/** Whether a dialog or sheet lies over the screen, whose keys then belong to it. */
export const isDialogOpen = () => document.querySelector('[role$=dialog][data-open]') !== null;

/** What closes each open sheet and menu, the one on top last. */
const closers =
  '[role$=dialog][data-open] [aria-label=Fechar], [aria-haspopup=menu][aria-expanded=true]';

const closerOnTop = () => [...document.querySelectorAll<HTMLElement>(closers)].at(-1);

export const isSheetOpen = () => closerOnTop() !== undefined;

/** As its own button does, so that it may ask first. */
export const closeTopSheet = () => closerOnTop()?.click();
