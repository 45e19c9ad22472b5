export interface PagedList<Item> {
  items: Item[];
  page: number;
  pageSize: number;
  /** Number of matching records on all pages. */
  total: number;
}

/** Returns the number of the next page. Undefined: this is the last one. */
export function nextPage(list: Omit<PagedList<unknown>, 'items'>): number | undefined {
  return list.page * list.pageSize < list.total ? list.page + 1 : undefined;
}
