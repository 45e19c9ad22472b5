/*
 * Wraps a switch in a label that points to it by id, so the browser itself passes a press on the
 * row to the input, and the row needs no click handler. The state stays with the caller.
 */
import { type ReactNode, useId } from 'react';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';
import { Switch } from './Switch.tsx';

export interface SwitchRowProps {
  title: ReactNode;
  description?: ReactNode;
  /** Badge after the title, such as "Novo" or "Recomendado". */
  badge?: ReactNode;
  checked: boolean;
  onCheckedChange: (checked: boolean) => void;
  /**
   * A disabled input also ignores presses on its label, so the row drops its pointer cursor.
   */
  disabled?: boolean | undefined;
  className?: string | undefined;
}

/** Shows a setting with title, description and switch. A press anywhere in the row toggles the switch. */
export function SwitchRow({
  title,
  description,
  badge,
  checked,
  onCheckedChange,
  disabled,
  className,
}: SwitchRowProps) {
  // Unique for each row, so that a label can't toggle another row's switch. The title's id is
  // derived from it and names the switch by the title alone, without badge and description.
  const id = useId();
  return (
    <label
      htmlFor={id}
      className={cx(
        'k:flex k:min-h-14 k:items-center k:gap-4 k:py-2.5',
        !disabled && 'k:cursor-pointer',
        className,
      )}
    >
      <span className="min-w-0 grow">
        <span className="flex flex-wrap items-center gap-x-2">
          <span id={`${id}-title`} className="font-medium">
            {title}
          </span>
          {badge}
        </span>
        {description && (
          <span id={`${id}-description`} className="block text-caption text-ink-3">
            {unbrokenFigures(description)}
          </span>
        )}
      </span>
      <Switch
        id={id}
        aria-labelledby={`${id}-title`}
        aria-describedby={description ? `${id}-description` : undefined}
        checked={checked}
        onCheckedChange={onCheckedChange}
        disabled={disabled}
      />
    </label>
  );
}
