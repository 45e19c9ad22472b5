import type { ReactNode } from 'react';
import { keepTogether } from './keepTogether.ts';

interface TextProps {
  children: ReactNode;
}

export const Paragraph = ({ children }: TextProps) => <p>{keepTogether(children)}</p>;

export const Subheading = ({ children }: TextProps) => (
  <h3 className="mt-2 font-semibold print:break-after-avoid">{children}</h3>
);

export const Points = ({ children }: TextProps) => (
  <ul className="grid list-disc gap-2 pl-5 marker:text-ink-3">{children}</ul>
);

/** The label says what the point is about. */
export function Point({ label, children }: TextProps & { label?: string }) {
  return (
    <li className="pl-1">
      {label && <strong>{keepTogether(label)} </strong>}
      {keepTogether(children)}
    </li>
  );
}

/** Where something is found in the app: "Configurações > Privacidade e dados". */
export const MenuPath = ({ children }: TextProps) => (
  <span className="font-medium">{children}</span>
);

export const MailLink = ({ address }: { address: string }) => (
  <a href={`mailto:${address}`} className="break-all">
    {address}
  </a>
);

/** How to reach us, in the middle of a sentence. */
export function Contact({ email }: { email: string }) {
  if (!email) return 'use a Ajuda, dentro do app';
  return (
    <>
      escreva para <MailLink address={email} /> ou use a Ajuda, dentro do app
    </>
  );
}
