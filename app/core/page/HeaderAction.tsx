/*
 * Renders one page-header button in two forms: a labelled button on desktop when `showLabel` is
 * set, otherwise an icon whose label becomes the tooltip and accessible name. The header tone
 * picks the variant, and a dark tone wins over `quiet`.
 */
import { Button, IconButton, Tooltip, useIsDesktop } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useHeaderTone } from './headerTone.ts';

interface HeaderActionProps {
  icon: ReactNode;
  label: string;
  onClick: () => void;
  /**
   * Appears only on the icon form; the labelled button ignores it.
   */
  badge?: number | undefined;
  /** Whether the desktop layout shows the label beside the icon. */
  showLabel?: boolean | undefined;
  /** Whether the button looks less prominent than the page's main button beside it. */
  quiet?: boolean | undefined;
  disabled?: boolean | undefined;
}

export function HeaderAction({
  icon,
  label,
  onClick,
  badge,
  showLabel,
  quiet,
  disabled,
}: HeaderActionProps) {
  const isDark = useHeaderTone() === 'dark';
  const isDesktop = useIsDesktop();

  if (showLabel && isDesktop) {
    // Below 84rem a quiet label is hidden visually but still names the button for screen readers.
    return (
      <Button
        size="sm"
        variant={isDark ? 'on-dark' : quiet ? 'ghost' : 'soft'}
        leftIcon={icon}
        onClick={onClick}
        disabled={disabled}
      >
        <span className={quiet ? 'max-[84rem]:sr-only' : undefined}>{label}</span>
      </Button>
    );
  }
  return (
    <Tooltip content={label} side="bottom">
      <IconButton
        variant={isDark ? 'on-dark' : 'ghost'}
        aria-label={label}
        badge={badge}
        onClick={onClick}
        disabled={disabled}
      >
        {icon}
      </IconButton>
    </Tooltip>
  );
}
