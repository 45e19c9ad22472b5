/** Classes shared by inputs, text areas and selects. `aria-invalid` switches to the error colours. */
export const controlClasses =
  'k:w-full k:rounded-lg k:border k:border-control k:bg-surface k:text-input k:text-ink k:outline-none k:transition-[border-color,box-shadow] k:duration-fast k:placeholder:text-ink-3 k:placeholder-shown:text-ellipsis focus:k:border-primary focus:k:inset-ring focus:k:inset-ring-primary focus:k:ring-4 focus:k:ring-primary/18 aria-invalid:k:border-danger-solid aria-invalid:k:inset-ring aria-invalid:k:inset-ring-danger-solid aria-invalid:focus:k:ring-danger-solid/18 disabled:k:cursor-not-allowed disabled:k:border-line-strong disabled:k:bg-surface-2 disabled:k:text-ink-3';

/** Classes for a box that looks like an input but contains more than one element. */
export const controlBoxClasses =
  'k:w-full k:rounded-lg k:border k:border-control k:bg-surface k:text-ink k:transition-[border-color,box-shadow] k:duration-fast has-[input:focus]:k:border-primary has-[input:focus]:k:inset-ring has-[input:focus]:k:inset-ring-primary has-[input:focus]:k:ring-4 has-[input:focus]:k:ring-primary/18 has-[input[aria-invalid]]:k:border-danger-solid has-[input[aria-invalid]]:k:inset-ring has-[input[aria-invalid]]:k:inset-ring-danger-solid has-[input[aria-invalid]:focus]:k:ring-danger-solid/18 data-disabled:k:border-line-strong data-disabled:k:bg-surface-2';
