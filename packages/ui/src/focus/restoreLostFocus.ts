import { isTextEntry, noteTap } from '../device/textEntry.ts';
import {
  canRegainFocus,
  canTakeFocus,
  type FocusPosition,
  focusPositionOf,
  focusTargetOf,
  nextAlike,
  positionBehindClosedLayers,
  rows,
} from './focusPosition.ts';

/**
 * Time in milliseconds in which other code may set the focus first: a new field, a closing sheet or the next screen.
 */
const waitMs = 100;

/** Position of the focused control, or of the last one that had the focus. */
let stand: FocusPosition | undefined;
let isAway = false;
/** Row or heading that has the focus in place of a lost control. */
let place: HTMLElement | undefined;
let going: ReturnType<typeof setTimeout> | undefined;
/** True after a press outside of the focused control: the user has left the control on purpose. */
let isPointing = false;
/** Title of the screen that is about to be replaced. Undefined: no other screen is on its way. */
let leaving: { title: Element; text: string } | undefined;

/**
 * Restores the focus when the focused control is removed, hidden or disabled. Browsers then forget the position, and
 * keyboard users would start again at the top of the page.
 *
 * The focus goes to a row or heading near the lost control, or back to the control once it returns. It never goes to
 * another control, which the next key could press or change by mistake. Call once per page.
 */
export function restoreLostFocus() {
  document.addEventListener('focusin', ({ target }) => {
    // A sheet takes the focus itself when its focused control is removed.
    if (stand && target === stand.whole && !stand.control.isConnected) return check();
    stay();
    isPointing = false;
    if (target === place) return;
    place = undefined;
    isAway = false;
    stand = focusPositionOf(target as HTMLElement, stand);
  });
  document.addEventListener('focusout', ({ relatedTarget }) => {
    // When a control is hidden, this event is the only sign that it has lost the focus.
    if (!relatedTarget) setTimeout(check);
  });
  document.addEventListener('pointerdown', notePointing, true);
  document.addEventListener('keydown', noteKey, true);
  new MutationObserver(check).observe(document, {
    subtree: true,
    childList: true,
    attributeFilter: ['disabled', 'inert'],
  });
}

function notePointing({ target, pointerType }: PointerEvent) {
  isPointing = !stand?.control.contains(target as Element);
  // Taps only open an on-screen keyboard on phones and tablets. A laptop with a touch screen has a real keyboard.
  const isPhone = matchMedia('(pointer: coarse)').matches;
  noteTap(isPhone && pointerType === 'touch' && !isTextEntry(target as Element));
}

function noteKey(event: KeyboardEvent) {
  noteTap(false);
  if (event.key === 'Tab') {
    // Tab works at once, without waiting for the next screen's title or for a sheet to fade out.
    leaving = undefined;
    if (stand && positionBehindClosedLayers(stand) !== stand)
      goOnFrom(positionBehindClosedLayers(stand));
    else if (going) goOn();
  }
  const { activeElement: focused } = document;
  if (!stand || !focused) return;
  // Recorded again, since the rows and headings around the control may have changed.
  if (focused === stand.control) stand = focusPositionOf(stand.control, stand);
  else if (focused === place && event.key === 'Tab' && !event.shiftKey) {
    const next = nextAlike(place, stand);
    if (!next) return;
    event.preventDefault();
    next.focus();
  }
}

/** Gives the focus to the title of the next screen, unless a field takes it. Call before that screen is rendered. */
export function focusNextScreenTitle() {
  const title = document.querySelector('h1');
  // If the page has no title yet, the next screen is the first one after loading. Browsers announce that screen
  // themselves.
  if (title && !isLeft()) leaving = { title, text: title.textContent };
}

const isLeft = () =>
  leaving && !(leaving.title.isConnected && leaving.title.textContent === leaving.text);

/**
 * Returns the title of the screen. Skips the placeholder of a title that is still loading, which isn't worth
 * announcing.
 */
const findTitle = () => document.querySelector<HTMLElement>('h1:not([aria-busy=true] *)');

function stay() {
  clearTimeout(going);
  going = undefined;
}

function check() {
  if (stand && !stand.control.isConnected) takeDrawnAnew(stand);
  if (isLeft()) {
    if (findTitle()) going ??= setTimeout(goOn, waitMs);
  } else if (stand && isNowhere(stand)) {
    if (isAway ? !canRegainFocus(stand) : !canTakeFocus(stand.control)) {
      isAway = true;
      if (!isPlaced()) going ??= setTimeout(goOn, waitMs);
    } else if (isAway) moveTo(stand.control);
  }
}

/**
 * Looks for a new control with the same `id` as the removed one, which then gets the focus. For example, each section
 * renders its navigation links anew.
 */
function takeDrawnAnew(gone: FocusPosition) {
  const control = gone.control.id && document.getElementById(gone.control.id);
  if (!control) return;
  stand = { ...gone, control };
  isAway = true;
}

const isPlaced = () => place !== undefined && document.activeElement === place;

/** Tells whether the focus is still lost: no other element has it, and the user hasn't pressed anything else. */
const isNowhere = ({ control, whole }: FocusPosition) =>
  !isPointing &&
  [document.body, control, whole, place].includes(document.activeElement as HTMLElement);

function goOn() {
  going = undefined;
  if (isLeft()) enterScreen();
  else if (stand && isNowhere(stand) && !isAwaited(stand))
    goOnFrom(positionBehindClosedLayers(stand));
}

function goOnFrom(left: FocusPosition) {
  stand = left;
  const heir = focusTargetOf(left) ?? findTitle();
  if (heir && heir.tabIndex < 0) place = heir;
  moveTo(heir);
}

/**
 * Tells whether other code will restore the focus: a control that waits for a response, a sheet that is closing, or a
 * form that is still being sent after its save button has gone.
 */
const isAwaited = ({ control, whole }: FocusPosition) =>
  control.isConnected
    ? control.closest('[aria-busy=true], [inert], [data-closed]')
    : whole?.querySelector('form > [inert]');

function enterScreen() {
  leaving = undefined;
  // A field that has taken the focus keeps it, and so does a control that both screens share.
  if (document.activeElement?.closest('main, [role=dialog]:not([data-closed])')) return;
  moveTo(stand && isAway && canRegainFocus(stand) ? stand.control : findTitle());
}

function moveTo(next: HTMLElement | null) {
  stay();
  if (!next || next === document.activeElement) return;
  if (next.tabIndex < 0) next.tabIndex = -1;
  if (next.matches(rows) && !next.ariaLabel) nameForNow(next);
  next.focus({ preventScroll: true });
}

/**
 * Gives a row a short accessible name while it has the focus. Otherwise screen readers would read out the long names of
 * all its buttons.
 */
function nameForNow(row: HTMLElement) {
  // biome-ignore lint/performance/useDomNodeTextContent: only what is drawn has its lines apart
  const text = row.innerText.trim().replace(/\s*[\n·][\s·]*/g, ', ');
  row.ariaLabel = row.dataset['rowName'] ?? text;
  row.addEventListener('blur', () => row.removeAttribute('aria-label'), { once: true });
}

/**
 * Returns the position that has the focus before a sheet opens, so that it can get the focus back later. Undefined: the
 * user has pressed something that can't have the focus.
 */
export const currentFocusPosition = () =>
  isPointing && document.activeElement === document.body ? undefined : stand;

/**
 * Returns the control that should get the focus after a sheet has closed. Undefined: no control can, and a row or
 * heading near it gets the focus a moment later.
 */
export function prepareFocusReturn(last: FocusPosition): HTMLElement | undefined {
  const before = positionBehindClosedLayers(last);
  // The label doesn't matter here: the button may now show what was chosen in the sheet.
  const heir = canTakeFocus(before.control) ? before.control : focusTargetOf(before);
  if (heir && heir.tabIndex >= 0) return heir;
  stand = before;
  isAway = true;
  check();
  return undefined;
}
