/*
 * Lays out one feed entirely from its props: heading, a field to copy the link from, and a
 * collapsible numbered list of steps. It neither loads nor checks the URL.
 */
import { Collapsible, IconTile } from '@torvi/ui';
import type { ReactNode } from 'react';
import { CopyField } from '#core/form/CopyField.tsx';

interface FeedCardProps {
  /**
   * The tile sets the size of the SVG inside it, so the icon can be passed without one.
   */
  icon: ReactNode;
  title: string;
  description: string;
  url: string;
  /**
   * Shown in this order. Each text is also the React key of its list item, so no two steps of one
   * card may be equal.
   */
  steps: readonly string[];
}

/** Shows the URL of a product feed, and the steps to register it with Google or Meta. */
export function FeedCard({ icon, title, description, url, steps }: FeedCardProps) {
  return (
    <div>
      <div className="grid gap-3 px-4 pt-4 pb-2 sm:px-5">
        <div className="flex items-center gap-3">
          <IconTile tone="neutral" className="size-10 rounded-lg [&_svg]:size-5">
            {icon}
          </IconTile>
          <div className="min-w-0">
            <h3 className="font-semibold">{title}</h3>
            <p className="text-caption text-ink-3">{description}</p>
          </div>
        </div>
        <CopyField label={`Link do feed ${title}`} value={url} copiedText="Link do feed copiado!" />
      </div>
      <Collapsible flush title="Passo a passo" className="sm:px-1">
        <ol className="grid list-decimal gap-1.5 pl-5 text-ink-2 text-label marker:font-semibold marker:text-ink">
          {steps.map((step) => (
            <li key={step} className="wrap-anywhere">
              {step}
            </li>
          ))}
        </ol>
      </Collapsible>
    </div>
  );
}
