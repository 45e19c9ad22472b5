import type { FieldMessages, Product } from '@torvi/contracts';
import { useRef, useState } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { followServer, type ProductDraft } from '../../form/followServer.ts';
import { type ProductFormValues, productToForm } from '../../form/productForm.ts';
import {
  errorsToShow,
  type FieldHistory,
  type FieldName,
  fieldOf,
  untouched,
} from './errorsToShow.ts';

export type ProductForm = ReturnType<typeof useProductForm>;

/**
 * The state of the product form: what is typed, what is saved, and which faults are told. Those of the
 * `asked` fields are told from the start.
 */
export function useProductForm(start: () => ProductDraft, asked: readonly FieldName[] = []) {
  const [draft, setDraft] = useState(start);
  const [history, setHistory] = useState<FieldHistory>(() => ({
    ...untouched,
    left: new Set(asked),
  }));
  /** Ahead of the screen, since several changes may come before it is drawn again. */
  const latest = useRef(draft);

  // The same object for as long as it says the same: a large grid is not drawn anew for nothing.
  const found = errorsToShow(draft.values, history);
  const [errors, setErrors] = useState(found);
  if (!deepEqual(found, errors)) setErrors(found);

  const get = () => latest.current;

  function change(next: ProductDraft) {
    latest.current = next;
    setDraft(next);
  }

  function set(changes: Partial<ProductFormValues>) {
    const { values, saved } = latest.current;
    change({ values: { ...values, ...changes }, saved });
    setHistory((before) => ({ ...before, refused: withoutFields(before.refused, changes) }));
  }

  /** The user has been in a field: from now on it tells its faults. */
  function leave(name: FieldName) {
    setHistory((before) => ({ ...before, left: new Set(before.left).add(name) }));
  }

  /** From now on every field does. */
  function showAllErrors() {
    setHistory((before) => ({ ...before, wasSubmitted: true }));
  }

  /** Puts the server's objections to their fields. */
  function refuse(refused: FieldMessages) {
    setHistory((before) => ({ ...before, refused }));
  }

  /** The product was read again. What the user has not touched takes its new value. */
  function follow(product: Product) {
    if (deepEqual(productToForm(product), latest.current.saved)) return;
    change(followServer(latest.current, product));
  }

  /** The form was saved, and is nothing but the product now. */
  function restart(product: Product) {
    const saved = productToForm(product);
    change({ values: saved, saved });
    setHistory(untouched);
  }

  return { ...draft, errors, get, set, leave, showAllErrors, refuse, follow, restart };
}

function withoutFields(messages: FieldMessages, fields: object): FieldMessages {
  return Object.fromEntries(
    Object.entries(messages).filter(([path]) => !(fieldOf(path) in fields)),
  );
}
