import { PillTabs } from '@torvi/ui';
import { FadingEdges } from './FadingEdges.tsx';

interface CategoryChipScrollerProps {
  value: string;
  onChange: (category: string) => void;
  items: readonly { value: string; label: string }[];
}

export function CategoryChipScroller({ value, onChange, items }: CategoryChipScrollerProps) {
  return (
    <FadingEdges>
      <PillTabs
        variant="dark"
        aria-label="Categorias"
        value={value}
        onChange={onChange}
        items={items}
        className="scroll-px-3 px-3 lg:scroll-px-5 lg:px-5"
      />
    </FadingEdges>
  );
}
