/** Classes of the two product layouts: tiles in as many columns as fit, or one row per product. */
export const viewClasses = {
  grid: 'grid grid-cols-[repeat(auto-fill,minmax(6.25rem,1fr))] gap-x-2.5 min-[25rem]:grid-cols-[repeat(auto-fill,minmax(7rem,1fr))] sm:grid-cols-[repeat(auto-fill,minmax(8rem,1fr))] sm:gap-x-3 lg:max-2xl:grid-cols-[repeat(auto-fill,minmax(7.25rem,1fr))] 2xl:grid-cols-[repeat(auto-fill,minmax(8.5rem,1fr))] min-[120rem]:grid-cols-[repeat(auto-fill,minmax(9.25rem,1fr))]',
  list: 'grid grid-cols-1 overflow-hidden rounded-2xl bg-surface inset-ring inset-ring-line',
};
