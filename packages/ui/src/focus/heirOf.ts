import { isTextEntry } from '../device/textEntry.ts';

interface Place {
  parent: Node | null;
  previous: Node | null;
  next: Node | null;
}

/** Where stood what was taken out of the page. */
const left = new WeakMap<Node, Place>();

export function notePlaces(records: readonly MutationRecord[]) {
  for (const { removedNodes, target, previousSibling, nextSibling } of records) {
    for (const node of removedNodes) {
      left.set(node, { parent: target, previous: previousSibling, next: nextSibling });
    }
  }
}

function placeOf(node: Node): Place {
  const { parentNode: parent, previousSibling: previous, nextSibling: next } = node;
  return (!parent && left.get(node)) || { parent, previous, next };
}

/** Whether it can have the focus. */
export const isFree = (element: HTMLElement) =>
  element.isConnected &&
  !element.matches(':disabled, [inert], [inert] *') &&
  (element === document.activeElement || element.getClientRects().length > 0);

/**
 * What goes on for a control that has gone or rests: what has taken its place, the same control of another row, or
 * what is nearest. Undefined where nothing around it is left.
 */
export function heirOf(control: HTMLElement): HTMLElement | undefined {
  // What went with its whole page, sheet or menu has nothing around it.
  if (!control.isConnected && control.closest(`${wholes}, [role=menu]`)) return undefined;
  const gone = control.isConnected ? control : control.getRootNode();
  const row = rowAround(gone);
  // What is typed on, and the Enter behind it, must not reach another row.
  const isSafe = (other: Element) =>
    [row, null].includes(other.closest(rows)) || !(isTextEntry(control) || isTextEntry(other));
  const action = actionOf(control);
  const same = (place: Element) =>
    findControl(place, (other) => actionOf(other) === action && isSafe(other));
  const any = (place: Element) => same(place) ?? findControl(place, isSafe);

  if (control.isConnected) return nearest(control, any);
  return (
    inPlaceOf(gone, any) ??
    (row
      ? nearest(row, same)
      : control.closest(rows) && (beside(gone, any) ?? searchAround(gone))) ??
    nearest(gone, any)
  );
}

type Find = (place: Element) => HTMLElement | undefined;

/** "Pagar Aluguel" does what "Pagar Luz" does. */
const actionOf = (control: HTMLElement) =>
  (control.ariaLabel ?? control.textContent).trim().split(' ', 1)[0];

const controls = 'a[href]:not([href^="#"]), button, input, select, textarea, [tabindex="0"]';

function findControl(place: Element, isMeant: (control: HTMLElement) => boolean = () => true) {
  if (place.matches('header, nav, [role=status]')) return undefined;
  const all = place.querySelectorAll<HTMLElement>(controls);
  return [...(place.matches(controls) ? [place as HTMLElement] : []), ...all].find(
    (control) => control.tabIndex >= 0 && isMeant(control) && isFree(control),
  );
}

/** The row that has lost only a part of itself, or none. */
function rowAround(gone: Node): Element | null | undefined {
  const { parent } = placeOf(gone);
  return parent instanceof Element && !isRow(gone) ? parent.closest(rows) : undefined;
}

const rows = 'li, tr, [role=row]';
const isRow = (node: Node) => node instanceof Element && node.matches(rows);

function inPlaceOf(gone: Node, find: Find): HTMLElement | undefined {
  const { next } = placeOf(gone);
  for (let at = firstAfter(gone); at && at !== next; at = at.nextSibling) {
    const found = at instanceof Element && find(at);
    if (found) return found;
  }
  return undefined;
}

/** Behind it, then before it. */
function beside(node: Node, find: Find): HTMLElement | undefined {
  const next = firstAfter(node);
  for (let at = next; at; at = at.nextSibling) {
    const found = at instanceof Element && find(at);
    if (found) return found;
  }
  const last = next ? next.previousSibling : placeOf(node).parent?.lastChild;
  for (let at = last; at; at = at.previousSibling) {
    const found = at !== node && at instanceof Element && find(at);
    if (found) return found;
  }
  return undefined;
}

const wholes = 'main, body, [role=dialog], [role=alertdialog]';

/** Then further and further around it. */
function nearest(node: Node, find: Find): HTMLElement | undefined {
  const { parent } = placeOf(node);
  if (!parent || (node instanceof Element && node.matches(wholes))) return undefined;
  return beside(node, find) ?? nearest(parent, find);
}

/** After the last row of a list one looks for another. */
function searchAround(node: Node): HTMLElement | undefined {
  const { parent } = placeOf(node);
  if (!parent) return undefined;
  const whole = parent instanceof Element ? parent.closest(wholes) : null;
  if (!whole?.isConnected) return searchAround(parent);
  return findControl(whole, (control) => control.matches('[type=search]'));
}

/** What follows now where it stood. Its neighbours may have gone with it. */
function firstAfter(node: Node): Node | null {
  const { parent } = placeOf(node);
  const seen = new Set<Node>();
  let { previous } = placeOf(node);
  while (previous && previous.parentNode !== parent && !seen.has(previous)) {
    seen.add(previous);
    previous = left.get(previous)?.previous ?? null;
  }
  return previous?.parentNode === parent
    ? (previous?.nextSibling ?? null)
    : (parent?.firstChild ?? null);
}
