/** CSS classes that set the width of each column, in its title and its cells. */
export const variantColumns = {
  name: 'min-w-0 grow pl-5 pr-1.5',
  amount: 'w-30 shrink-0 px-1.5',
  sku: 'w-46 shrink-0 px-1.5',
  barcode: 'w-37 shrink-0 px-1.5',
  stock: 'w-30 shrink-0 px-1.5',
  active: 'w-17 shrink-0 pr-5 pl-1.5',
};
