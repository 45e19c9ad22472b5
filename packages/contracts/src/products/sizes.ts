/** Sizes of clothes, from the smallest. */
export const apparelSizeOrder = [
  'PP',
  'P',
  'M',
  'G',
  'GG',
  'XG',
  'XGG',
  'EG',
  'EGG',
  'G1',
  'G2',
  'G3',
  'G4',
  'U',
  'UNICO',
  'ÚNICO',
] as const;
