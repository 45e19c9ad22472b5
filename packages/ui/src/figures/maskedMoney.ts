/** Text shown in place of every amount while amounts are hidden. */
export const MASKED_MONEY = 'R$ ••••';
