/** One page of a list. */
export interface PagedList<Item> {
  items: Item[];
  page: number;
  pageSize: number;
  /** Records matching the query over all pages. */
  total: number;
}

/** The number of the page after this one, or undefined when the list is complete. */
export function nextPage(list: Omit<PagedList<unknown>, 'items'>): number | undefined {
  return list.page * list.pageSize < list.total ? list.page + 1 : undefined;
}
