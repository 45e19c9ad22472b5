import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';

interface FactProps {
  icon: ReactNode;
  label: string;
  value: string | null;
  wide?: boolean;
}

/** Shows a labelled value, such as a customer's phone number. Must be inside a `dl`. */
export function Fact({ icon, label, value, wide }: FactProps) {
  return (
    <div className={cx('relative min-w-0 pl-8', wide && 'col-span-full')}>
      <dt className="text-caption text-ink-3">
        <span aria-hidden="true" className="absolute top-0.5 left-0 [&>svg]:size-5">
          {icon}
        </span>
        {label}
      </dt>
      <dd className={value ? 'whitespace-pre-line wrap-anywhere' : 'text-ink-3'}>
        {value || 'Não informado'}
      </dd>
    </div>
  );
}
