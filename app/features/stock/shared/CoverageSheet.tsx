/*
 * Edits lead time and target days in a sheet. Changes go into a draft and reach the caller only
 * when the user applies them. The fields, the preset chips and the explanation at the bottom all
 * work on that draft, so the text can follow each change before anything is saved.
 */
import { countLabel, type StockCoverageParams, stockCoverageDefaults } from '@torvi/contracts';
import { Button, Chip, Field, remountOnOpen, Sheet } from '@torvi/ui';
import { useState } from 'react';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import Info from '~icons/ph/info';

/**
 * All lie within the allowed 1 to 365 days. A chip is also marked as selected when the same number
 * is typed.
 */
const presets = [15, 30, 45, 60, 90];

export interface CoverageSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  params: StockCoverageParams;
  /**
   * Gets both numbers together, just before the sheet is asked to close.
   */
  onSave: (params: StockCoverageParams) => void;
}

interface CoverageWords {
  title: string;
  description: string;
  leadHint: string;
  /** Texts of the field for the target days. `name`: label for screen readers. */
  target: { label: string; hint: string; name: string };
  /** Returns a text that explains how the suggested quantity is calculated. */
  formula: (params: StockCoverageParams) => string;
  save: string;
}

/**
 * Rounds before it limits: for 1 to 365, 0.4 becomes 0 and then 1, 45.6 becomes 46, and 400
 * becomes 365.
 */
const within = (days: number, min: number, max: number) =>
  Math.min(max, Math.max(min, Math.round(days)));

/** Lets the user change lead time and target days for purchase suggestions. Each screen passes its own texts. */
export const CoverageSheet = remountOnOpen(
  ({
    open,
    onOpenChange,
    params,
    onSave,
    words: { title, description, leadHint, target, formula, save },
  }: CoverageSheetProps & { words: CoverageWords }) => {
    // The state takes `params` only when it mounts. The draft therefore depends on the remount at
    // opening to start from the current settings.
    const [edited, setEdited] = useState(params);
    const { leadTimeDays, targetDays } = edited;
    // Field and chips share this, so the same limits hold for both. Setting the state replaces the
    // whole object, which is why the lead time is passed along.
    const setTarget = (days: number) =>
      setEdited({ leadTimeDays, targetDays: within(days, 1, 365) });
    // Closes at once, without waiting for any result of `onSave`.
    function apply() {
      onSave(edited);
      onOpenChange(false);
    }
    // "Voltar ao padrão" only resets the draft, so the defaults still have to be applied. The lead
    // time may be 0 to 120 days, while the target needs at least one day.
    return (
      <Sheet
        size="sm"
        open={open}
        onOpenChange={onOpenChange}
        title={title}
        description={description}
        footer={
          <>
            <Button variant="outline" onClick={() => setEdited(stockCoverageDefaults)}>
              Voltar ao padrão
            </Button>
            <Button className="grow" onClick={apply}>
              {save}
            </Button>
          </>
        }
      >
        <div className="grid gap-5">
          <Field label="Prazo do fornecedor" hint={leadHint}>
            {(field) => (
              <QtyInput
                {...field}
                aria-label="Prazo do fornecedor em dias"
                value={leadTimeDays}
                onChange={(days) => setEdited({ leadTimeDays: within(days, 0, 120), targetDays })}
              />
            )}
          </Field>
          <div className="grid gap-3">
            <Field label={target.label} hint={target.hint}>
              {(field) => (
                <QtyInput
                  {...field}
                  aria-label={target.name}
                  min={1}
                  value={targetDays}
                  onChange={setTarget}
                />
              )}
            </Field>
            <div className="flex flex-wrap gap-2">
              {presets.map((days) => (
                <Chip key={days} selected={days === targetDays} onClick={() => setTarget(days)}>
                  {countLabel(days, 'dia', 'dias')}
                </Chip>
              ))}
            </div>
          </div>
          <p className="flex gap-2 rounded-lg bg-surface-2 p-3 text-caption text-ink-2">
            <Info aria-hidden="true" className="mt-px size-4 shrink-0" />
            {formula(edited)}
          </p>
        </div>
      </Sheet>
    );
  },
);
