import { isTextEntry } from '../device/textEntry.ts';
import { sayName } from '../feedback/say.ts';
import { heirOf, isFree, notePlaces } from './heirOf.ts';

/** Others may have a better place for it: a field that comes, or a sheet that closes. */
const goneMs = 100;
/** What rests for a moment gets it back. */
const restingMs = 600;
/** A screen may lead on to another. */
const titleMs = 100;
/** Where the old title still stands then, the new address leads to the same screen. */
const sameScreenMs = 2_000;
/** A second press, or a key that is held, still means what was there before: a new name takes its time to be heard. */
const samePressMs = 1_500;

type Timer = ReturnType<typeof setTimeout>;

/** What has the focus, or had it when it went. */
let holder: HTMLElement | undefined;
let going: Timer | undefined;
/** It rests until an answer is there. */
let isAwaited = false;
/** Whoever points goes on by pointing, wherever the focus is. */
let isPointing = false;
/** The title of the screen that is being left. */
let leaving: { title: Element; text: string } | undefined;

/**
 * When what has the focus is taken away, hidden or put to rest, browsers forget where it was, and whoever works by
 * keyboard starts again at the top of the page. With this it goes on next to it. Once per page.
 */
export function keepFocus() {
  document.addEventListener('focusin', ({ target }) => {
    holder = target as HTMLElement;
    isPointing &&= !holder.matches(':focus-visible');
    isAwaited = false;
    stay();
  });
  document.addEventListener('focusout', ({ relatedTarget }) => {
    // What is hidden loses it without any other sign.
    if (!relatedTarget) setTimeout(check);
  });
  const notePointing = ({ target }: PointerEvent) => {
    isPointing = !isTextEntry(target as Element);
  };
  document.addEventListener('pointerdown', notePointing, true);
  new MutationObserver((records) => {
    notePlaces(records);
    check();
  }).observe(document, { subtree: true, childList: true, attributeFilter: ['disabled', 'inert'] });
}

/** To be called when another screen is about to be drawn: its title gets the focus, unless a field takes it. */
export function goToNextTitle() {
  const title = document.querySelector('h1');
  // The first screen of a page is told by the browser.
  if (!title || isLeft()) return;
  const left = { title, text: title.textContent };
  leaving = left;
  document.addEventListener('keydown', stayByTab);
  setTimeout(() => leaving === left && !isLeft() && endLeaving(), sameScreenMs);
}

const isLeft = () =>
  leaving && !(leaving.title.isConnected && leaving.title.textContent === leaving.text);

function endLeaving() {
  leaving = undefined;
  document.removeEventListener('keydown', stayByTab);
}

/** Who doesn't wait for the title has gone on. */
function stayByTab({ key }: KeyboardEvent) {
  if (key === 'Tab') endLeaving();
}

/** One that only stands in for a record's name isn't worth a word. */
const findTitle = () => document.querySelector<HTMLElement>('h1:not([aria-busy=true] *)');

function stay() {
  clearTimeout(going);
  going = undefined;
}

function check() {
  if (isLeft()) {
    if (findTitle()) going ??= setTimeout(enterScreen, titleMs);
  } else if (holder && !isPointing && (isNowhere() || document.activeElement === holder)) {
    if (!isFree(holder)) going ??= setTimeout(goOn, holder.isConnected ? restingMs : goneMs);
    else if (going || isAwaited) moveTo(holder);
  }
}

const isNowhere = () => document.activeElement === document.body;

function enterScreen() {
  going = undefined;
  const title = findTitle();
  if (!title) return;
  endLeaving();
  // Fields that take the focus keep it, and so does what the two screens share.
  const isTaken = document.activeElement?.closest('main, [role=dialog]:not([data-closed])');
  if (!isTaken) moveTo(drawnAnew() ?? title);
}

/** Such as the link to a section, which each section draws for itself. */
const drawnAnew = () => (holder?.id && document.getElementById(holder.id)) || undefined;

const waiting = ['[aria-busy=true]', '[inert]', '[data-closed]']
  .flatMap((place) => [place, `${place} *`])
  .join();

function goOn() {
  going = undefined;
  // Another screen came while it rested.
  if (isLeft()) return check();
  if (!holder || isFree(holder)) return;
  // It comes back by itself when the answer is there, or the sheet knows where to.
  isAwaited = holder.isConnected && holder.matches(waiting);
  if (isAwaited) return;
  const isTitle = holder.localName === 'h1';
  moveTo(drawnAnew() ?? ((!isTitle && heirOf(holder)) || findTitle()));
}

function moveTo(next: HTMLElement | null) {
  stay();
  isAwaited = false;
  if (!next || next === document.activeElement) return;
  if (next.localName === 'h1') next.tabIndex = -1;
  const isAnother = next !== holder;
  next.focus({ preventScroll: true });
  if (isAnother && !isTextEntry(next)) holdBackPresses(next);
}

/** Where a press writes at once, a second one for the same row must not reach the next. */
function holdBackPresses(control: HTMLElement) {
  const end = performance.now() + samePressMs;
  function holdBack(event: KeyboardEvent | MouseEvent) {
    const isKey = event instanceof KeyboardEvent;
    // Screen readers press without a key.
    const isPress = isKey ? event.key === 'Enter' || event.key === ' ' : event.detail === 0;
    const isHeld = isKey && event.repeat;
    if (isPress && event.target === control && (isHeld || event.timeStamp < end)) {
      event.preventDefault();
      event.stopImmediatePropagation();
      // The key has cut off what was being read out.
      if (!isHeld) sayName(control);
    } else {
      document.removeEventListener('keydown', holdBack, true);
      document.removeEventListener('click', holdBack, true);
    }
  }
  document.addEventListener('keydown', holdBack, true);
  document.addEventListener('click', holdBack, true);
}
