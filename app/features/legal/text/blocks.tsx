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

/** Shows a list item. `label` is in bold and names its topic. */
export function Point({ label, children }: TextProps & { label?: string }) {
  return (
    <li className="pl-1">
      {label && <strong>{keepTogether(label)} </strong>}
      {keepTogether(children)}
    </li>
  );
}

/** Shows the way to a page of the app: "Configurações > Privacidade e dados". */
export const MenuPath = ({ children }: TextProps) => (
  <span className="font-medium">{children}</span>
);

export const MailLink = ({ address }: { address: string }) => (
  <a href={`mailto:${address}`} className="break-all">
    {address}
  </a>
);

/** Says how to contact support, to be used within a sentence. */
export function Contact({ email }: { email: string }) {
  if (!email) return 'use a Ajuda, dentro do app';
  return (
    <>
      escreva para <MailLink address={email} /> ou use a Ajuda, dentro do app
    </>
  );
}
