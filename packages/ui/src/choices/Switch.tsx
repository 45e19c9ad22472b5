import type { ComponentProps } from 'react';
import { cx } from '../lib/cx.ts';

const sizeClasses = {
  sm: 'h-5 w-9 before:size-4 checked:before:translate-x-4',
  md: 'h-7 w-12 before:size-6 checked:before:translate-x-5',
};

interface SwitchProps
  extends Omit<ComponentProps<'input'>, 'type' | 'checked' | 'onChange' | 'size' | 'className'> {
  checked: boolean;
  onCheckedChange: (checked: boolean) => void;
  size?: keyof typeof sizeClasses | undefined;
}

/** Turns a setting on or off. The change applies at once, without a save button. Needs a label or an `aria-label`. */
export function Switch({ checked, onCheckedChange, size = 'md', ...rest }: SwitchProps) {
  return (
    <input
      {...rest}
      type="checkbox"
      // biome-ignore lint/a11y/useAriaPropsForRole: a checkbox tells its state by itself.
      role="switch"
      checked={checked}
      onChange={(event) => onCheckedChange(event.target.checked)}
      className={cx(
        'touch-area shrink-0 cursor-pointer appearance-none rounded-full bg-control p-0.5 transition-colors duration-fast checked:bg-primary disabled:cursor-default disabled:opacity-45',
        // The round thumb.
        'before:block before:rounded-full before:bg-on-primary before:shadow-[0_1px_3px_rgb(0_0_0/0.3)] before:transition-transform before:duration-[440ms] before:ease-spring-bouncy motion-reduce:before:transition-none',
        sizeClasses[size],
      )}
    />
  );
}
