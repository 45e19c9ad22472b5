import type { StatusTone } from '@torvi/contracts';
import type { ComponentProps, ReactNode } from 'react';
import CheckCircle from '~icons/ph/check-circle-fill';
import Info from '~icons/ph/info-fill';
import WarningCircle from '~icons/ph/warning-circle-fill';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';

const looks: Record<StatusTone, { classes: string; icon: ReactNode }> = {
  neutral: { classes: 'k:bg-surface-2 k:text-ink-2', icon: <Info /> },
  primary: { classes: 'k:bg-primary-soft k:text-primary-strong', icon: <Info /> },
  info: { classes: 'k:bg-info-soft k:text-info', icon: <Info /> },
  success: { classes: 'k:bg-success-soft k:text-success', icon: <CheckCircle /> },
  warning: { classes: 'k:bg-warning-soft k:text-warning', icon: <WarningCircle /> },
  danger: { classes: 'k:bg-danger-soft k:text-danger', icon: <WarningCircle /> },
};

export interface NoticeProps extends Omit<ComponentProps<'div'>, 'title'> {
  tone?: StatusTone | undefined;
  /** Icon to show instead of the usual icon for the tone. */
  icon?: ReactNode;
  title?: ReactNode;
  /** Button or link below the text. */
  action?: ReactNode;
}

/** Shows a message about a whole form, card or page. Needs `role="alert"` if it responds to a user action. */
export function Notice({
  tone = 'neutral',
  icon,
  title,
  action,
  className,
  children,
  ...rest
}: NoticeProps) {
  const look = looks[tone];
  return (
    <div
      role="note"
      {...rest}
      className={cx(
        'k:flex k:gap-2.5 k:rounded-lg k:px-3.5 k:py-3 k:text-label',
        look.classes,
        className,
      )}
    >
      <span aria-hidden="true" className="shrink-0 [&>svg]:size-5">
        {icon ?? look.icon}
      </span>
      <div className="min-w-0 wrap-anywhere">
        {title && <p className="font-semibold">{title}</p>}
        {unbrokenFigures(children)}
        {action && <div className="mt-2">{action}</div>}
      </div>
    </div>
  );
}
