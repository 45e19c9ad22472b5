/** The width of each column, for its head and its cells. On small desktops they move together. */
export const variantColumns = {
  name: 'min-w-0 grow pl-5 pr-1.5',
  amount: 'w-28 shrink-0 px-1.5 @max-[58rem]:w-23 @max-[58rem]:px-1',
  sku: 'w-48 shrink-0 px-1.5 @max-[58rem]:w-31 @max-[58rem]:px-1',
  barcode: 'w-42 shrink-0 px-1.5 @max-[58rem]:w-34 @max-[58rem]:px-1',
  stock: 'w-35 shrink-0 px-1.5 @max-[58rem]:w-28 @max-[58rem]:px-1',
  active: 'w-17 shrink-0 pr-5 pl-1.5',
};
