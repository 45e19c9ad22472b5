/** For the two fields that make a coupon: its code and its discount. The input lies in a box with its sign. */
export const largeBox =
  '[&>input]:h-14 [&>input]:rounded-xl [&>input]:font-semibold [&>input]:placeholder:font-normal';
export const largeField = `${largeBox} [&>input]:text-heading`;
