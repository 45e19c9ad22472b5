/*
 * Connects the page's theme to a segmented control: `useTheme` supplies the current choice and its
 * setter, and `themeOptions` the segments. A press therefore also updates other controls that use
 * the hook.
 */
import { SegmentedControl } from '../choices/SegmentedControl.tsx';
import { themeOptions } from './themeOptions.tsx';
import { useTheme } from './useTheme.ts';

export interface ThemeSegmentsProps {
  /** Colours: `on-dark` for a dark header. */
  tone?: 'default' | 'on-dark' | undefined;
  /**
   * Only an explicit `false` hides the labels; if left out, they show.
   */
  showLabels?: boolean | undefined;
  size?: 'sm' | 'md' | undefined;
  className?: string | undefined;
}

/** Shows the theme choice of `ThemeSwitch` as a segmented control. */
export function ThemeSegments({ tone, showLabels, size, className }: ThemeSegmentsProps) {
  const { theme, setTheme } = useTheme();
  return (
    <SegmentedControl
      aria-label="Tema"
      data-theme={tone === 'on-dark' ? 'dark' : undefined}
      value={theme}
      onChange={setTheme}
      options={themeOptions}
      hideLabels={showLabels === false}
      size={size}
      className={className}
    />
  );
}
