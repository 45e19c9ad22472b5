import { asksForKeyboard } from '../device/textEntry.ts';

/**
 * Position of a focused control. Recorded while the control exists, so that the focus can go to the right place once it
 * is gone.
 */
export interface FocusPosition {
  control: HTMLElement;
  /** Page, sheet or menu that contains the control. */
  whole: Element | null;
  row: HTMLElement | null;
  /**
   * First word of a button's label, which tells what the button does: "Pagar Luz" in the next row does the same as
   * "Pagar Aluguel". Undefined: the control is no button.
   */
  verb: string | undefined;
  /**
   * Headings before the control, in page order. If the control is in a row, the list also contains all rows up to and
   * including that row.
   */
  before: HTMLElement[];
  /** Position that had the focus when the control's sheet or menu opened. Undefined: the control isn't in one. */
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

/**
 * Tells whether the control can have the focus. Visibility is only measured for controls that aren't focused, since
 * measuring takes time and this runs at every change of the page.
 */
export const canTakeFocus = (control: Element) =>
  !control.matches(':disabled') &&
  (control === document.activeElement
    ? isOpen(control)
    : isSeen(control) && !asksForKeyboard(control));

/** Tells whether the control can get the focus back. It can't if it is a button that does something else now. */
export const canRegainFocus = ({ control, verb }: FocusPosition) =>
  canTakeFocus(control) && verbOf(control) === verb;

/** Returns the given position. If its sheet or menu has closed, returns the position that had the focus before. */
export function positionBehindClosedLayers(stand: FocusPosition): FocusPosition {
  const { whole, behind } = stand;
  return whole && behind && !isOpen(whole) ? positionBehindClosedLayers(behind) : stand;
}

/**
 * Returns the element that should get the focus: the control itself, or a row or heading in its place. Undefined: none
 * is visible.
 */
export const focusTargetOf = (stand: FocusPosition) =>
  canRegainFocus(stand) ? stand.control : placeOf(stand);

/**
 * Returns the first of these that is visible: the control's row, the row that has taken its place, the row before it,
 * the heading above.
 */
function placeOf({ row, before }: FocusPosition): HTMLElement | undefined {
  if (row && isSeen(row)) return row;
  const last = before.findLast(isSeen);
  if (!row || !last) return last;
  const now = findIn(last.closest(wholes) ?? last, places).filter(isSeen);
  const next = now.slice(now.indexOf(last) + 1);
  // If the heading above the removed row is gone too, the next group has moved up. The first row of that group is then
  // the row to return.
  const heading = before.findLast((place) => place.matches(headings));
  const heir = heading?.isConnected ? next[0] : next.find((place) => place.matches(rows));
  return heir?.matches(rows) ? heir : last;
}

/**
 * Returns the next button that does the same as the removed one, beginning in the row that has the focus. After paying
 * one bill, the user can then press Tab to get to the button that pays the next. Undefined: there is none.
 */
export function nextAlike(place: HTMLElement, { verb }: FocusPosition): HTMLElement | undefined {
  if (!verb || !place.matches(rows)) return undefined;
  // Lists with the same classes belong together: there may be one for each day.
  const lists = place.parentElement?.className;
  const all = findIn(place.closest(wholes) ?? place, rows);
  return all
    .slice(all.indexOf(place))
    .filter((row) => row.parentElement?.className === lists)
    .flatMap((row) => findIn(row, 'button'))
    .find((button) => verbOf(button) === verb && canTakeFocus(button));
}
