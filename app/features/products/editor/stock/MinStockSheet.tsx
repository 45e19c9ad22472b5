import { isFractionalUnit } from '@torvi/contracts';
import { Button, Sheet } from '@torvi/ui';
import { useState } from 'react';
import { QtyInput } from '../../shared/QtyInput.tsx';
import { formatStockQty } from '../../shared/quantities.ts';

interface MinStockSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  value: number | null;
  unit: string;
  /** Gets null for no warning at all. */
  onSave: (minimum: number | null) => void;
  saving: boolean;
}

export function MinStockSheet({
  open,
  onOpenChange,
  value,
  unit,
  onSave,
  saving,
}: MinStockSheetProps) {
  const [minimum, setMinimum] = useState(0);
  const [wasOpen, setWasOpen] = useState(false);
  if (open !== wasOpen) {
    setWasOpen(open);
    if (open) setMinimum(value ?? 0);
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Estoque mínimo"
      description="Quando o saldo chegar nesse número, o produto aparece como “Estoque baixo” e você recebe um aviso."
      footer={
        <Button size="lg" block loading={saving} onClick={() => onSave(minimum || null)}>
          Salvar
        </Button>
      }
    >
      <div className="grid justify-items-center gap-2">
        <QtyInput
          size="lg"
          aria-label="Estoque mínimo"
          autoFocus
          fractional={isFractionalUnit(unit)}
          value={minimum}
          onChange={setMinimum}
        />
        <p className="text-caption text-ink-3">
          {minimum > 0
            ? `Alerta com ${formatStockQty(minimum, unit)} ou menos`
            : 'Sem alerta de estoque baixo'}
        </p>
      </div>
    </Sheet>
  );
}
