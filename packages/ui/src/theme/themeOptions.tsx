/*
 * Lists the theme choices; `as const` keeps each `value` a literal type that `setTheme` accepts.
 */
import Monitor from '~icons/ph/monitor';
import Moon from '~icons/ph/moon';
import Sun from '~icons/ph/sun';

export const themeOptions = [
  { value: 'light', label: 'Claro', icon: <Sun /> },
  { value: 'dark', label: 'Escuro', icon: <Moon /> },
  { value: 'system', label: 'Automático', icon: <Monitor /> },
] as const;
