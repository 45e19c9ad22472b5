import type { PosProduct } from '@torvi/contracts';
import { createStore, type StoreApi } from 'zustand';
import { filterPosProducts, type ProductFilter } from '../catalog/search.ts';

interface SearchState extends ProductFilter {
  /** Position of the result that is highlighted with the keyboard. -1: none. */
  activeIndex: number;
  hasFocus: boolean;
  /** Whether the user typed an answer for the variant picker and pressed Enter before the picker had loaded. */
  isAnswer: boolean;
}

/**
 * State of the product search. Kept outside of React's state, so that typing re-renders only the components that show
 * it.
 */
export type ProductSearch = StoreApi<SearchState>;

export const createProductSearch = (): ProductSearch =>
  createStore(() => ({
    q: '',
    category: 'all',
    activeIndex: -1,
    hasFocus: false,
    isAnswer: false,
  }));

/** Changes the search text or category. With a search text, the first result is highlighted. */
export function searchFor(search: ProductSearch, change: Partial<ProductFilter>) {
  const { q } = { ...search.getState(), ...change };
  search.setState({ ...change, isAnswer: false, activeIndex: q.trim() === '' ? -1 : 0 });
}

/** Returns the results for the current search text, even if they aren't on screen yet. */
export const findNow = (search: ProductSearch, products: readonly PosProduct[]) =>
  filterPosProducts(products, search.getState());

/**
 * Returns the text typed since the variant picker was requested, and clears the search field. Empty: the field doesn't
 * have the focus, because the product was chosen by a click.
 */
export function takeTypedAhead(search: ProductSearch) {
  const { q, hasFocus, isAnswer } = search.getState();
  if (!hasFocus) return { text: '', isAnswer: false };
  searchFor(search, { q: '' });
  return { text: q, isAnswer };
}
