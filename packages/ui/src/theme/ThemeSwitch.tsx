import Moon from '~icons/ph/moon';
import Sun from '~icons/ph/sun';
import { IconButton } from '../buttons/IconButton.tsx';
import { useTheme } from './useTheme.ts';

const states = {
  dark: { icon: <Moon />, label: 'Usar tema claro', title: 'Tema escuro (clique para o claro)' },
  light: { icon: <Sun />, label: 'Usar tema escuro', title: 'Tema claro (clique para o escuro)' },
};

/** One button that turns the screen from light to dark and back. */
export function ThemeSwitch({ className }: { className?: string | undefined }) {
  const { resolvedTheme, toggleTheme } = useTheme();
  const { icon, label, title } = states[resolvedTheme];
  return (
    <IconButton className={className} aria-label={label} title={title} onClick={toggleTheme}>
      {icon}
    </IconButton>
  );
}
