/*
 * Shows the cart lines and lets the user edit, remove and restore them. Rows come from
 * `useLineRows`, which also supplies removed lines that are still closing. In the sheet, a removal
 * is kept in local state and offered for undo inside the list; elsewhere it goes to
 * `removeLineWithUndo`.
 */
import { cx } from '@torvi/ui';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { CartLine } from '../../cart/sale.ts';
import { useCartStore } from '../../cart/useCartStore.ts';
import {
  type RemovedLine,
  removedLineLabel,
  removeLineWithUndo,
  restoreRemovedLine,
  takeLineForUndo,
} from '../../feedback/removeLineWithUndo.ts';
import { LineEditSheet } from '../preloadSaleScreens.ts';
import { CartLineRow } from './CartLineRow.tsx';
import { UndoRemovalRow } from './UndoRemovalRow.tsx';
import { useLineRows } from './useLineRows.ts';

const undoMs = 6_000;

interface CartLineListProps {
  /**
   * Whether the list is in the cart sheet of narrow screens. There, lines can be removed by swiping, and the undo
   * button replaces the removed line.
   */
  inSheet?: boolean | undefined;
  /**
   * Shown only when there are no rows at all. A closing row or the undo row still counts, so it
   * appears after those are gone.
   */
  empty: ReactNode;
}

export function CartLineList({ inSheet = false, empty }: CartLineListProps) {
  'use memo';
  const lines = useCartStore((cart) => cart.lines);
  const rows = useLineRows(lines);
  const [editedKey, setEditedKey] = useState<string>();
  const [removed, setRemoved] = useState<RemovedLine>();
  // Starts with the keys present at mount, so that `CartLineRow` doesn't highlight them or scroll
  // to them.
  const seenKeys = useRef(new Set(lines.map(({ key }) => key)));
  const [isShown, setShown] = useState(false);
  useEffect(() => setShown(true), []);

  useEffect(() => {
    if (!removed) return;
    // Another removal cancels this timer and starts a new one, so each gets the full time.
    const timer = setTimeout(() => setRemoved(undefined), undoMs);
    return () => clearTimeout(timer);
  }, [removed]);

  const remove = (key: string) =>
    inSheet ? setRemoved(takeLineForUndo(key) ?? removed) : removeLineWithUndo(key);
  const edit = (line: CartLine) => setEditedKey(line.key);
  const closeEdited = () => setEditedKey(undefined);

  // Hides the undo row once a line with the same key is back in the cart, because restoring is
  // then no longer needed.
  const undoable = removed && !lines.some(({ key }) => key === removed.line.key) && removed;
  // A closing row has a key of its own, so the same line can be added again while its old row is
  // still shrinking.
  const items = rows.map(({ line, isClosing }) => (
    <li
      key={isClosing ? `${line.key} closing` : line.key}
      inert={isClosing}
      className={cx(
        'grid transition-[grid-template-rows,opacity] duration-base ease-snappy not-last:border-b not-last:border-line',
        isClosing ? 'grid-rows-[0fr] opacity-0' : 'grid-rows-[1fr]',
        // Lines present from the start appear without animation. Only lines added later grow into the list.
        isShown && 'starting:grid-rows-[0fr] starting:opacity-0',
      )}
    >
      <CartLineRow
        line={line}
        swipe={inSheet}
        seenKeys={seenKeys}
        onEdit={edit}
        onRemove={remove}
      />
    </li>
  ));
  if (undoable) {
    items.splice(
      undoable.index,
      0,
      <UndoRemovalRow
        key="undo"
        text={removedLineLabel(undoable.line)}
        onUndo={() => {
          restoreRemovedLine(undoable);
          setRemoved(undefined);
        }}
      />,
    );
  }

  return (
    <>
      {items.length > 0 ? <ul aria-label="Itens da venda">{items}</ul> : empty}
      <LineEditSheet
        open={editedKey !== undefined}
        onOpenChange={closeEdited}
        line={lines.find(({ key }) => key === editedKey)}
        onClose={closeEdited}
        onRemove={remove}
      />
    </>
  );
}
