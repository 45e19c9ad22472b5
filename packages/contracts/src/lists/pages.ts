export interface PagedList<Item> {
  items: Item[];
  page: number;
  pageSize: number;
  /** Number of matching records on all pages. */
  total: number;
  /** Present if no record has all words of the search text. The records in the list only have similar words. */
  isSimilar?: true;
}

/** Returns the number of the next page. Undefined: this is the last one. */
export function nextPage(list: Omit<PagedList<unknown>, 'items'>): number | undefined {
  return list.page * list.pageSize < list.total ? list.page + 1 : undefined;
}
