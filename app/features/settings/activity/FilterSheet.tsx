import { Button, Sheet } from '@torvi/ui';
import { FilterFields, type FilterFieldsProps } from './FilterFields.tsx';
import { usualFilters } from './filters.ts';

interface FilterSheetProps extends FilterFieldsProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/** Shows the filters in a sheet, for screens that are too narrow to show them on the page. */
export function FilterSheet({ open, onOpenChange, ...fields }: FilterSheetProps) {
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Filtros"
      footer={
        <div className="flex gap-2">
          <Button variant="outline" size="lg" onClick={() => fields.onChange(usualFilters)}>
            Limpar
          </Button>
          <Button size="lg" className="grow" onClick={() => onOpenChange(false)}>
            Ver resultados
          </Button>
        </div>
      }
    >
      <FilterFields {...fields} />
    </Sheet>
  );
}
