import { SegmentedControl } from '../choices/SegmentedControl.tsx';
import type { ThemeSwitchProps } from './ThemeSwitch.tsx';
import { themeOptions } from './themeOptions.tsx';
import { useTheme } from './useTheme.ts';

/** The segmented form of `ThemeSwitch`. */
export function ThemeSegments({ tone, showLabels, size, className }: ThemeSwitchProps) {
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
