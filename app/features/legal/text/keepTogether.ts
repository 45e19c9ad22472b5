import { Children, createElement, Fragment, type ReactNode } from 'react';

/** Words and numbers that a line must not break in two. */
const whole =
  /(e-mails?|AES-256-GCM|art\. \d+º?|\d+ (?:dias|meses|anos|horas)|\d{2}\.\d{3}\.\d{3}\/\d{4}-\d{2})/i;

/** The same text, with its indivisible parts each kept on one line. */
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
