import { Button, Field, freshSheet, Sheet } from '@torvi/ui';
import { useState } from 'react';
import { QtyInput } from '#features/products/shared/QtyInput.tsx';
import Info from '~icons/ph/info';
import type { StockCoverageParams } from '../../api/stock.ts';

interface CoverageParamsSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  params: StockCoverageParams;
  onSave: (params: StockCoverageParams) => void;
}

const within = (days: number, min: number, max: number) =>
  Math.min(max, Math.max(min, Math.round(days)));

/** What the suggestions count with. */
export const CoverageParamsSheet = freshSheet(
  ({ open, onOpenChange, params, onSave }: CoverageParamsSheetProps) => {
    const [{ leadTimeDays, targetDays }, setDays] = useState(params);
    function recalculate() {
      onSave({ leadTimeDays, targetDays });
      onOpenChange(false);
    }
    return (
      <Sheet
        size="sm"
        open={open}
        onOpenChange={onOpenChange}
        title="Prazo e cobertura"
        description="Usados na quantidade sugerida de cada peça."
        footer={
          <Button block size="lg" onClick={recalculate}>
            Recalcular
          </Button>
        }
      >
        <div className="grid gap-5">
          <Field label="Prazo do fornecedor" hint="Dias entre pedir e a mercadoria chegar">
            {(field) => (
              <QtyInput
                {...field}
                aria-label="Prazo do fornecedor em dias"
                value={leadTimeDays}
                onChange={(days) => setDays({ leadTimeDays: within(days, 0, 120), targetDays })}
              />
            )}
          </Field>
          <Field label="Estoque para quantos dias" hint="Depois que a compra chegar">
            {(field) => (
              <QtyInput
                {...field}
                aria-label="Dias de estoque"
                min={1}
                value={targetDays}
                onChange={(days) => setDays({ leadTimeDays, targetDays: within(days, 1, 365) })}
              />
            )}
          </Field>
          <p className="flex gap-2 rounded-lg bg-surface-2 p-3 text-caption text-ink-2">
            <Info aria-hidden="true" className="mt-px size-4 shrink-0" />
            Sugerido = venda por dia × (prazo + dias) − estoque − o que já está a caminho.
          </p>
        </div>
      </Sheet>
    );
  },
);
