import type { ComponentProps, ReactNode } from 'react';
import { useIsDesktop } from '../device/media.ts';
import { Button } from './Button.tsx';
import { countText, IconButton } from './IconButton.tsx';

interface ToolbarButtonProps extends Omit<ComponentProps<'button'>, 'children'> {
  label: string;
  icon: ReactNode;
  /** The name of the icon, where it stands alone and the label says too little. */
  iconLabel?: string | undefined;
  /** `primary` where it is the phone's main action; beside its label it stays quiet. */
  variant?: 'outline' | 'primary' | undefined;
  /** How many of its choices hold. */
  badge?: number | undefined;
}

/** Stands beside the search of a list: icon and label, on phones the icon alone. */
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
