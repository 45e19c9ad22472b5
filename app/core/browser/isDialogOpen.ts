/** Whether a dialog or sheet lies over the screen, whose keys then belong to it. */
export function isDialogOpen(): boolean {
  return document.querySelector('[role$=dialog][data-open]') !== null;
}
