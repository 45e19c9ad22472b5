/*
 * Offers a list of colors as round radio buttons, of which the caller holds the selected one.
 */
import { useId } from 'react';

interface ColorFieldProps {
  'aria-label': string;
  /**
   * Must not repeat a color, as each one serves as its React key.
   */
  colors: readonly string[];
  value: string | null;
  onChange: (color: string) => void;
}

export function ColorField({ colors, value, onChange, ...named }: ColorFieldProps) {
  // Unique per field, so that two fields on one page don't form a single radio group.
  const name = useId();
  return (
    <div role="radiogroup" {...named} className="flex flex-wrap gap-2.5">
      {colors.map((color) => (
        <input
          key={color}
          type="radio"
          name={name}
          aria-label={`Cor ${color}`}
          checked={value === color}
          onChange={() => onChange(color)}
          style={{ backgroundColor: color }}
          className="touch-area size-7 cursor-pointer appearance-none rounded-full checked:ring-2 checked:ring-primary checked:ring-offset-2 checked:ring-offset-surface"
        />
      ))}
    </div>
  );
}
