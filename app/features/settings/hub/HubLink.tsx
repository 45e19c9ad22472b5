/*
 * Draws one entry of the settings hub as a single large link, with an icon, a title, an optional
 * status and a text. The whole row is the link, so the nodes passed in must not contain links or
 * buttons of their own.
 */
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import type { NavIcon } from '#core/navigation/navItems.ts';
import CaretRight from '~icons/ph/caret-right-bold';

interface HubLinkProps {
  to: string;
  icon: NavIcon;
  title: ReactNode;
  /** Content to the right of the title, or below it if there isn't enough room. */
  status?: ReactNode;
  text: ReactNode;
}

/**
 * `icon` is renamed because JSX takes a tag in lower case for an HTML element, not for a
 * component.
 */
export function HubLink({ to, icon: Icon, title, status, text }: HubLinkProps) {
  return (
    <Link
      to={to}
      className="flex items-start gap-3 p-3.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 active:bg-surface-3 sm:gap-3.5 sm:pr-4 sm:pl-5"
    >
      <Icon aria-hidden="true" className="size-5.5 shrink-0 text-ink-2" />
      <span className="min-w-0 grow">
        <span className="flex flex-wrap items-center justify-between gap-x-2 gap-y-0.5">
          <span className="flex items-center gap-2 font-semibold">{title}</span>
          {status}
        </span>
        <span className="block text-caption text-pretty wrap-anywhere text-ink-3">{text}</span>
      </span>
      <CaretRight aria-hidden="true" className="mt-0.75 size-4 shrink-0 text-ink-3" />
    </Link>
  );
}
