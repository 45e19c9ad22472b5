import { isTextEntry, noteTap } from '../device/textEntry.ts';
import {
  canRegainFocus,
  type FocusPosition,
  focusPositionOf,
  focusTargetOf,
  isFree,
  nextAlike,
  positionBehindClosedLayers,
  rows,
} from './focusPosition.ts';

/** Others may have a better place for it: a field that comes, a sheet that closes, a screen that leads on. */
const waitMs = 100;

/** What has the focus, or had it when it went. */
let stand: FocusPosition | undefined;
let isAway = false;
/** The row or heading that has the focus meanwhile. */
let place: HTMLElement | undefined;
let going: ReturnType<typeof setTimeout> | undefined;
/** Whoever points elsewhere has left what had the focus. */
let isPointing = false;
/** The title of the screen that is being left. */
let leaving: { title: Element; text: string } | undefined;

/**
 * When what has the focus is taken away, hidden or put to rest, browsers forget where it was, and whoever works by
 * keyboard starts again at the top of the page. With this they go on from there. By itself, the focus goes to a place,
 * or back to what had it, but never to another control, which the next key would press or change. Once per page.
 */
export function restoreLostFocus() {
  document.addEventListener('focusin', ({ target }) => {
    // A sheet takes the focus itself when its control goes.
    if (stand && target === stand.whole && !stand.control.isConnected) return check();
    stay();
    isPointing = false;
    if (target === place) return;
    place = undefined;
    isAway = false;
    stand = focusPositionOf(target as HTMLElement, stand);
  });
  document.addEventListener('focusout', ({ relatedTarget }) => {
    // What is hidden loses it without any other sign.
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
  // Who taps beside a keyboard types on.
  const isPhone = matchMedia('(pointer: coarse)').matches;
  noteTap(isPhone && pointerType === 'touch' && !isTextEntry(target as Element));
}

function noteKey(event: KeyboardEvent) {
  noteTap(false);
  if (event.key === 'Tab') {
    // Who doesn't wait for the title has gone on, and nobody waits for a sheet to fade.
    leaving = undefined;
    if (stand && positionBehindClosedLayers(stand) !== stand)
      goOnFrom(positionBehindClosedLayers(stand));
    else if (going) goOn();
  }
  const { activeElement: focused } = document;
  if (!stand || !focused) return;
  // What is around it may have changed.
  if (focused === stand.control) stand = focusPositionOf(stand.control, stand);
  else if (focused === place && event.key === 'Tab' && !event.shiftKey) {
    const next = nextAlike(place, stand);
    if (!next) return;
    event.preventDefault();
    next.focus();
  }
}

/** To be called when another screen is about to be drawn: its title gets the focus, unless a field takes it. */
export function goToNextTitle() {
  const title = document.querySelector('h1');
  // The first screen of a page is told by the browser.
  if (title && !isLeft()) leaving = { title, text: title.textContent };
}

const isLeft = () =>
  leaving && !(leaving.title.isConnected && leaving.title.textContent === leaving.text);

/** One that only stands in for a record's name isn't worth a word. */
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
    if (isAway ? !canRegainFocus(stand) : !isFree(stand.control)) {
      isAway = true;
      if (!isPlaced()) going ??= setTimeout(goOn, waitMs);
    } else if (isAway) moveTo(stand.control);
  }
}

/** Such as the link to a section, which each section draws for itself. */
function takeDrawnAnew(gone: FocusPosition) {
  const control = gone.control.id && document.getElementById(gone.control.id);
  if (!control) return;
  stand = { ...gone, control };
  isAway = true;
}

const isPlaced = () => place !== undefined && document.activeElement === place;

/** Whether nothing else has taken the focus. */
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
 * Whether something else gives the focus back: a control once its answer is there, a sheet that closes, or a form that
 * is still being sent when its save button has gone.
 */
const isAwaited = ({ control, whole }: FocusPosition) =>
  control.isConnected
    ? control.closest('[aria-busy=true], [inert], [data-closed]')
    : whole?.querySelector('form > [inert]');

function enterScreen() {
  leaving = undefined;
  // Fields that take the focus keep it, and so does what the two screens share.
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

/** Otherwise the long names of all its buttons would be read out. */
function nameForNow(row: HTMLElement) {
  // biome-ignore lint/performance/useDomNodeTextContent: only what is drawn has its lines apart
  const text = row.innerText.trim().replace(/\s*[\n·][\s·]*/g, ', ');
  row.ariaLabel = row.dataset['rowName'] ?? text;
  row.addEventListener('blur', () => row.removeAttribute('aria-label'), { once: true });
}

/** For a sheet that opens: what to go back to. */
export const currentFocusPosition = () =>
  isPointing && document.activeElement === document.body ? undefined : stand;

/** Where the focus goes when a sheet has closed: what had it before gets it at once, and its place a moment later. */
export function prepareFocusReturn(last: FocusPosition): HTMLElement | undefined {
  const before = positionBehindClosedLayers(last);
  // What was chosen in the sheet may be said there now.
  const heir = isFree(before.control) ? before.control : focusTargetOf(before);
  if (heir && heir.tabIndex >= 0) return heir;
  stand = before;
  isAway = true;
  check();
  return undefined;
}
