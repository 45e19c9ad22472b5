/*
 * Binds `ColorField` to the category colors and an accessible name, leaving the value to the
 * caller.
 */
import { ColorField } from './ColorField.tsx';
import { categoryColors } from './categoryColors.ts';

interface CategoryColorFieldProps {
  value: string | null;
  onChange: (color: string) => void;
}

export const CategoryColorField = (field: CategoryColorFieldProps) => (
  <ColorField aria-label="Cor da categoria" colors={categoryColors} {...field} />
);
