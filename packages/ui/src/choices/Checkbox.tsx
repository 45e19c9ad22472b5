/*
 * Wraps a native checkbox, a drawn check mark and optional texts in one `<label>`, so that a click
 * on the text toggles the box too. The component is controlled: it reports the wanted value
 * through `onCheckedChange` and shows a change only once the parent passes the new `checked`.
 */
import { type ComponentProps, type ReactNode, useId } from 'react';
import Check from '~icons/ph/check-bold';
import { cx } from '../lib/cx.ts';

interface CheckboxProps extends Omit<ComponentProps<'input'>, 'type' | 'checked' | 'onChange'> {
  checked: boolean;
  onCheckedChange: (checked: boolean) => void;
  /** Text beside the checkbox. Absent: the checkbox needs an `aria-label`. */
  label?: ReactNode;
  /**
   * Rendered below `label`, and only together with it.
   */
  description?: ReactNode;
}

export function Checkbox({
  checked,
  onCheckedChange,
  label,
  description,
  className,
  ...rest
}: CheckboxProps) {
  // Unique for each instance, so several checkboxes on a page don't share the ids of their texts.
  const id = useId();
  // The description is inside the `<label>`. Without these attributes, screen readers would read the description out as
  // part of the label.
  const texts = description && {
    'aria-labelledby': `${id}-label`,
    'aria-describedby': `${id}-description`,
  };
  // `className` goes to the `<label>`, the remaining props to the `<input>`. There, a caller's
  // ARIA attributes override `texts`, but `type`, `checked` and `onChange` come last and can't be
  // replaced. The check mark must follow the input, because `peer-checked` matches only later
  // siblings. It lies over the box in the same grid cell and ignores the pointer, so clicks reach
  // the input.
  return (
    <label
      className={cx(
        'k:inline-flex k:cursor-pointer k:items-start k:gap-2.5 has-disabled:k:cursor-default has-disabled:k:opacity-45',
        className,
      )}
    >
      <span className="touch-area mt-px grid size-5 shrink-0">
        <input
          {...texts}
          {...rest}
          type="checkbox"
          checked={checked}
          onChange={(event) => onCheckedChange(event.target.checked)}
          className="peer z-1 cursor-[inherit] appearance-none rounded-xs border-[1.5px] border-control bg-surface transition-colors duration-fast [grid-area:1/1] checked:border-primary checked:bg-primary"
        />
        <Check
          aria-hidden="true"
          className="pointer-events-none z-1 size-3.5 scale-50 place-self-center text-on-primary opacity-0 transition duration-fast [grid-area:1/1] peer-checked:scale-100 peer-checked:opacity-100"
        />
      </span>
      {label && (
        <span className="min-w-0">
          <span id={`${id}-label`} className="block">
            {label}
          </span>
          {description && (
            <span id={`${id}-description`} className="block text-caption text-ink-3">
              {description}
            </span>
          )}
        </span>
      )}
    </label>
  );
}
