import { asksForKeyboard } from '../device/textEntry.ts';

/** Where a control stands: noted while it is there, for the time when it no longer is. */
export interface FocusPosition {
  control: HTMLElement;
  /** The page, sheet or menu that it is in. */
  whole: Element | null;
  row: HTMLElement | null;
  /** What it does, for a button: the next row's "Pagar Luz" does what "Pagar Aluguel" did. */
  verb: string | undefined;
  /** The headings that lead to it, and to one in a row the rows too: the nearest is the last. */
  before: HTMLElement[];
  /** What had the focus when its sheet or menu opened. */
  behind: FocusPosition | undefined;
}

const headings = 'h1, h2, h3, h4, h5, h6';
export const rows = 'li, tbody > tr, [role=row]';
const places = `${headings}, ${rows}`;
const layers = '[role=dialog], [role=alertdialog], [role=menu]';
const wholes = `main, ${layers}`;

const findIn = (place: Element, selector: string) => [
  ...place.querySelectorAll<HTMLElement>(selector),
];

export function focusPositionOf(
  control: HTMLElement,
  last: FocusPosition | undefined,
): FocusPosition {
  const whole = control.closest(wholes);
  const row = control.closest<HTMLElement>(rows);
  const isBefore = (place: Element) =>
    place.compareDocumentPosition(control) & Node.DOCUMENT_POSITION_FOLLOWING;
  return {
    control,
    whole,
    row,
    verb: verbOf(control),
    before: whole ? findIn(whole, row ? places : headings).filter(isBefore) : [],
    behind: whole?.matches(layers) ? standBehind(whole, last) : undefined,
  };
}

function standBehind(layer: Element, last: FocusPosition | undefined): FocusPosition | undefined {
  for (let at = last; at; at = at.behind) if (at.whole === layer) return at.behind;
  return last;
}

const verbOf = (control: Element) =>
  control.localName === 'button'
    ? (control.textContent.trim() || control.ariaLabel)?.split(/\s/)[0]
    : undefined;

const isOpen = (element: Element) =>
  element.isConnected && !element.closest('[inert], [data-closed]');

const isSeen = (element: Element) => isOpen(element) && element.getClientRects().length > 0;

/** Whether it can have the focus. What has it is seen: to measure that with each change of the page takes time. */
export const isFree = (control: Element) =>
  !control.matches(':disabled') &&
  (control === document.activeElement
    ? isOpen(control)
    : isSeen(control) && !asksForKeyboard(control));

/** Whether it can be given back. A button that does something else by now isn't what one has left. */
export const canRegainFocus = ({ control, verb }: FocusPosition) =>
  isFree(control) && verbOf(control) === verb;

/** What is left of it: once its sheet or menu has closed, what had the focus before that opened. */
export function positionBehindClosedLayers(stand: FocusPosition): FocusPosition {
  const { whole, behind } = stand;
  return whole && behind && !isOpen(whole) ? positionBehindClosedLayers(behind) : stand;
}

/** Where one goes on: there, or in its place. */
export const focusTargetOf = (stand: FocusPosition) =>
  canRegainFocus(stand) ? stand.control : placeOf(stand);

/** Its row, or the one that stands there now, or the one before, or the heading above. */
function placeOf({ row, before }: FocusPosition): HTMLElement | undefined {
  if (row && isSeen(row)) return row;
  const last = before.findLast(isSeen);
  if (!row || !last) return last;
  const now = findIn(last.closest(wholes) ?? last, places).filter(isSeen);
  const next = now.slice(now.indexOf(last) + 1);
  // Where its heading has gone with it, the next group has moved up.
  const heading = before.findLast((place) => place.matches(headings));
  const heir = heading?.isConnected ? next[0] : next.find((place) => place.matches(rows));
  return heir?.matches(rows) ? heir : last;
}

/** The next button that does the same, from the row on that keeps its place: so one goes on from bill to bill. */
export function nextAlike(place: HTMLElement, { verb }: FocusPosition): HTMLElement | undefined {
  if (!verb || !place.matches(rows)) return undefined;
  // There may be a list for each day.
  const lists = place.parentElement?.className;
  const all = findIn(place.closest(wholes) ?? place, rows);
  return all
    .slice(all.indexOf(place))
    .filter((row) => row.parentElement?.className === lists)
    .flatMap((row) => findIn(row, 'button'))
    .find((button) => verbOf(button) === verb && isFree(button));
}
