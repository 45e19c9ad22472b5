/** Stands in for every amount while values are hidden. */
export const MASKED_MONEY = 'R$ ••••';
