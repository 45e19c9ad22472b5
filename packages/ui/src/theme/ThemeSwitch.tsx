import Moon from '~icons/ph/moon';
import Sun from '~icons/ph/sun';
import { IconButton } from '../buttons/IconButton.tsx';
import { cx } from '../lib/cx.ts';
import { late } from '../lib/late.tsx';
import type { ThemeSegmentsProps } from './ThemeSegments.tsx';
import { useTheme } from './useTheme.ts';

// Loaded separately, since the sign-in page only shows the icon.
const ThemeSegments = late(
  async () => (await import('./ThemeSegments.tsx')).ThemeSegments,
  <div className="h-9" />,
);

interface ThemeSwitchProps extends ThemeSegmentsProps {
  /** Form of the control: `icon` toggles between light and dark, `segmented` can also follow the device. */
  variant?: 'segmented' | 'icon' | undefined;
}

export function ThemeSwitch({ variant = 'segmented', ...props }: ThemeSwitchProps) {
  if (variant === 'icon') return <ThemeButton {...props} />;
  return <ThemeSegments {...props} />;
}

const texts = {
  dark: { label: 'Usar tema claro', title: 'Tema escuro (clique para o claro)' },
  light: { label: 'Usar tema escuro', title: 'Tema claro (clique para o escuro)' },
};

function ThemeButton({ tone, size, className }: ThemeSwitchProps) {
  const { resolvedTheme, toggleTheme } = useTheme();
  const { label, title } = texts[resolvedTheme];
  return (
    <IconButton
      variant={tone === 'on-dark' ? 'on-dark' : 'ghost'}
      size={size}
      className={className}
      aria-label={label}
      title={title}
      onClick={toggleTheme}
    >
      <Sun aria-hidden="true" className={turningIcon(resolvedTheme === 'light')} />
      <Moon aria-hidden="true" className={turningIcon(resolvedTheme === 'dark')} />
    </IconButton>
  );
}

/**
 * Returns the classes of one of the two icons. They lie in the same place, and one turns in while the other turns out.
 */
function turningIcon(isShown: boolean) {
  return cx(
    'transition duration-base ease-standard [grid-area:1/1] motion-reduce:scale-100 motion-reduce:rotate-0 motion-reduce:duration-100',
    !isShown && 'scale-50 rotate-90 opacity-0',
  );
}
