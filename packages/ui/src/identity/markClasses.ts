/** Classes of pictures. A faint inner outline shows where white photos end. */
export const pictureClasses =
  'k:bg-surface-2 k:object-cover k:outline k:-outline-offset-1 k:outline-ink/8';

export const initialsClasses =
  'k:inline-grid k:place-items-center k:overflow-hidden k:font-semibold k:tracking-normal k:select-none';
