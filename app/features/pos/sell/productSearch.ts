import type { PosProduct } from '@torvi/contracts';
import { createStore, type StoreApi } from 'zustand';
import { filterPosProducts, type ProductFilter } from '../catalog/search.ts';

interface SearchState extends ProductFilter {
  /** The result that the keyboard is at; -1 for none. */
  activeIndex: number;
  /** Whether the keys go to the search field. */
  hasFocus: boolean;
  /** Enter followed what is typed ahead of a question. */
  isAnswer: boolean;
}

/** What is searched for among the products. A store, so that a key draws only what shows it. */
export type ProductSearch = StoreApi<SearchState>;

export const createProductSearch = (): ProductSearch =>
  createStore(() => ({
    q: '',
    category: 'all',
    activeIndex: -1,
    hasFocus: false,
    isAnswer: false,
  }));

/** The keyboard begins at the first result of a text. */
export function searchFor(search: ProductSearch, change: Partial<ProductFilter>) {
  const { q } = { ...search.getState(), ...change };
  search.setState({ ...change, isAnswer: false, activeIndex: q.trim() === '' ? -1 : 0 });
}

/** The results of what is in the field, also before they are drawn. */
export const findNow = (search: ProductSearch, products: readonly PosProduct[]) =>
  filterPosProducts(products, search.getState());

/** What was typed since a question was asked. Who asked by a press on a product has left the field. */
export function takeTypedAhead(search: ProductSearch) {
  const { q, hasFocus, isAnswer } = search.getState();
  if (!hasFocus) return { text: '', isAnswer: false };
  searchFor(search, { q: '' });
  return { text: q, isAnswer };
}
