/*
 * Renders one search result as a button with the role of an option. It holds no state: the
 * highlight comes in as a prop, and pointer moves and clicks go back to the panel, which keeps the
 * focus in its search field.
 */
import { Kbd } from '../cards/Kbd.tsx';
import type { CommandItem } from './commands.ts';

interface CommandRowProps {
  /**
   * Must equal the id that the field names as its active descendant.
   */
  id: string;
  item: CommandItem;
  isHighlighted: boolean;
  onPoint: () => void;
  onChoose: () => void;
}

export function CommandRow({ id, item, isHighlighted, onPoint, onChoose }: CommandRowProps) {
  const { icon, label, hint, shortcut = [], disabled = false } = item;
  // Accepts one key or several: 'F2' becomes ['F2'], a list stays as it is, and a missing shortcut
  // gives an empty list.
  const keys = [shortcut].flat();
  return (
    <button
      type="button"
      id={id}
      role="option"
      tabIndex={-1}
      aria-selected={isHighlighted}
      aria-disabled={disabled}
      onPointerMove={disabled ? undefined : onPoint}
      onClick={disabled ? undefined : onChoose}
      className="group flex h-11 w-full [content-visibility:auto] scroll-mt-9 scroll-mb-2 items-center gap-3 rounded-lg px-3 text-left aria-disabled:cursor-default aria-disabled:opacity-45 aria-selected:bg-primary-soft"
    >
      {icon && (
        <span className="flex shrink-0 text-ink-3 group-aria-selected:text-primary-strong [&>svg]:size-5">
          {icon}
        </span>
      )}
      <span className="cut grow">{label}</span>
      {hint && <span className="cut max-w-1/2 shrink-0 text-caption text-ink-3">{hint}</span>}
      {keys.length > 0 && (
        <span className="flex shrink-0 gap-1 max-sm:hidden">
          {keys.map((key) => (
            <Kbd key={key}>{key}</Kbd>
          ))}
        </span>
      )}
    </button>
  );
}
