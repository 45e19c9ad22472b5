import { cardClasses, cx, IconTile } from '@torvi/ui';
import type { ReactNode } from 'react';

interface HelpSectionProps {
  /** Id of the section, for links with a hash. */
  id: string;
  icon: ReactNode;
  title: string;
  children: ReactNode;
}

export function HelpSection({ id, icon, title, children }: HelpSectionProps) {
  return (
    <section
      id={id}
      aria-labelledby={`${id}-title`}
      className={cx(cardClasses(), 'link-target grid grid-cols-1 content-start gap-4 p-4 sm:p-5')}
    >
      <div className="flex items-center gap-3">
        <IconTile className="size-10 rounded-lg [&_svg]:size-5">{icon}</IconTile>
        <h2 id={`${id}-title`} className="text-title font-semibold">
          {title}
        </h2>
      </div>
      {children}
    </section>
  );
}
