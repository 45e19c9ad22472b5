/**
 * Classes that enlarge the two most important fields, code and discount. They style the `input` element inside the
 * field's box.
 */
export const largeBox =
  '[&>input]:h-14 [&>input]:rounded-xl [&>input]:font-semibold [&>input]:placeholder:font-normal';
export const largeField = `${largeBox} [&>input]:text-heading`;
