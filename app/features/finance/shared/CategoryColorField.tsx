import { useId } from 'react';
import { categoryColors } from './categoryColors.ts';

interface CategoryColorFieldProps {
  value: string | null;
  onChange: (color: string) => void;
}

export function CategoryColorField({ value, onChange }: CategoryColorFieldProps) {
  const name = useId();
  return (
    <div role="radiogroup" aria-label="Cor da categoria" className="flex flex-wrap gap-2.5">
      {categoryColors.map((color) => (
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
