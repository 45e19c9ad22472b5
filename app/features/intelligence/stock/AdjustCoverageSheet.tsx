import { Button, Chip, freshSheet, QuantityStepper, Sheet } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useState } from 'react';
import { type StockCoverageParams, stockCoverageDefaults } from '#features/stock/api/stock.ts';
import { daysText } from './coverageTexts.ts';

const presets = [15, 30, 45, 60, 90];

interface AdjustCoverageSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  planning: StockCoverageParams;
  onSave: (planning: StockCoverageParams) => void;
}

/** For how many days a suggested purchase should last. */
export const AdjustCoverageSheet = freshSheet(
  ({ open, onOpenChange, planning, onSave }: AdjustCoverageSheetProps) => {
    const [edited, setEdited] = useState(planning);
    const { leadTimeDays, targetDays } = edited;
    const setTarget = (days: number) => setEdited({ leadTimeDays, targetDays: days });
    function apply() {
      onSave(edited);
      onOpenChange(false);
    }
    return (
      <Sheet
        size="sm"
        open={open}
        onOpenChange={onOpenChange}
        title="Ajustar a compra sugerida"
        description="A sugestão cobre o prazo do fornecedor e mais os dias de venda que você quer garantir."
        footer={
          <>
            <Button variant="outline" onClick={() => setEdited(stockCoverageDefaults)}>
              Voltar ao padrão
            </Button>
            <Button className="grow" onClick={apply}>
              Aplicar
            </Button>
          </>
        }
      >
        <div className="grid gap-5">
          <DaysRow title="Prazo do fornecedor" hint="Dias até a mercadoria chegar">
            <QuantityStepper
              label="Prazo do fornecedor em dias"
              max={120}
              value={leadTimeDays}
              onChange={(days) => setEdited({ leadTimeDays: days, targetDays })}
            />
          </DaysRow>
          <div className="grid gap-3">
            <DaysRow title="Cobrir quantos dias" hint="Dias de venda depois que chegar">
              <QuantityStepper
                label="Dias de venda a cobrir"
                min={1}
                max={365}
                step={5}
                value={targetDays}
                onChange={setTarget}
              />
            </DaysRow>
            <div className="flex flex-wrap gap-2">
              {presets.map((days) => (
                <Chip key={days} selected={days === targetDays} onClick={() => setTarget(days)}>
                  {daysText(days)}
                </Chip>
              ))}
            </div>
          </div>
          <p className="rounded-lg bg-surface-2 p-3 text-caption text-ink-2">
            Compra sugerida = venda média por dia × ({leadTimeDays} + {targetDays} dias) − estoque −
            o que já foi pedido e não chegou.
          </p>
        </div>
      </Sheet>
    );
  },
);

interface DaysRowProps {
  title: string;
  hint: string;
  children: ReactNode;
}

const DaysRow = ({ title, hint, children }: DaysRowProps) => (
  <div className="flex items-center justify-between gap-4">
    <p className="min-w-0">
      <span className="block font-medium">{title}</span>
      <span className="block text-caption text-ink-3">{hint}</span>
    </p>
    {children}
  </div>
);
