import type { ComponentProps, ReactNode } from 'react';
import { useIsDesktop } from '../device/media.ts';
import { Button } from './Button.tsx';
import { countText, IconButton } from './IconButton.tsx';

interface ToolbarButtonProps extends Omit<ComponentProps<'button'>, 'children'> {
  label: string;
  icon: ReactNode;
  /** Accessible name of the icon button on phones and tablets. Absent: `label`. */
  iconLabel?: string | undefined;
  /**
   * Look of the icon button on phones and tablets, `primary` for the page's main action. Desktops always show
   * `outline`.
   */
  variant?: 'outline' | 'primary' | undefined;
  /** Number of active choices, such as filters. */
  badge?: number | undefined;
}

/** Shows a button beside a list's search field: icon and label on desktops, only the icon on smaller screens. */
export function ToolbarButton({
  label,
  icon,
  iconLabel = label,
  variant = 'outline',
  badge,
  ...rest
}: ToolbarButtonProps) {
  const isDesktop = useIsDesktop();
  if (isDesktop) {
    return (
      <Button variant="outline" leftIcon={icon} {...rest}>
        {label}
        {badge ? (
          <span className="h-5 min-w-5 rounded-full bg-primary px-1 text-caption/5 text-on-primary tabular-nums">
            {countText(badge)}
          </span>
        ) : null}
      </Button>
    );
  }
  return (
    <IconButton variant={variant} square badge={badge} aria-label={iconLabel} {...rest}>
      {icon}
    </IconButton>
  );
}
