import { Children, createElement, Fragment, type ReactNode } from 'react';

/** Matches words and numbers that a line break must not split. */
const whole =
  /(e-mails?|AES-256-GCM|art\. \d+º?|\d+ (?:dias|meses|anos|horas)|\d{2}\.\d{3}\.\d{3}\/\d{4}-\d{2})/i;

/** Prevents line breaks within words such as "e-mail", and between a number and its unit. */
export function keepTogether(children: ReactNode): ReactNode {
  return Children.map(children, (piece) => {
    if (typeof piece !== 'string') return piece;
    const parts = piece
      .split(whole)
      .map((part, at) =>
        at % 2 ? createElement('span', { className: 'whitespace-nowrap' }, part) : part,
      );
    return createElement(Fragment, null, ...parts);
  });
}
