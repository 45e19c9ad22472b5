/*
 * Asks for the period and format of one report, then downloads it. Format and period are
 * persistent and shared by the reports, while the custom range is plain state. Submitting builds a
 * query from the parts that apply to this report and passes it to the download mutation. This
 * component closes the sheet itself only after a successful download, so a failed one can be tried
 * again with the same choices.
 */
import {
  allPeriods,
  type ExportFormat,
  type ExportType,
  PERIOD_LABELS,
  type PeriodPreset,
} from '@torvi/contracts';
import { FormSheet, OptionCards, remountOnOpen, SelectField, toast } from '@torvi/ui';
import { useState } from 'react';
import { usePersistentState } from '#core/browser/usePersistentState.ts';
import { DayRangeFields } from '#core/period/DayRangeFields.tsx';
import { useToday } from '#core/session/useToday.ts';
import { useReportDownload } from '#features/finance/api/exports.ts';
import DownloadSimple from '~icons/ph/download-simple';
import FileCsv from '~icons/ph/file-csv';
import FilePdf from '~icons/ph/file-pdf';
import FileXls from '~icons/ph/file-xls';

/**
 * `as const` keeps each `value` a literal type, so that a chosen option fits `ExportFormat`
 * instead of being any string.
 */
const formats = [
  { value: 'xlsx', label: 'Excel', description: 'Para filtrar e somar', icon: <FileXls /> },
  { value: 'pdf', label: 'PDF', description: 'Para imprimir ou enviar', icon: <FilePdf /> },
  { value: 'csv', label: 'CSV', description: 'Para outros sistemas', icon: <FileCsv /> },
] as const;

interface ExportReportSheetProps {
  item: ExportType;
  open: boolean;
  onClose: () => void;
}

export const ExportReportSheet = remountOnOpen(
  ({ item, open, onClose }: ExportReportSheetProps) => {
    const today = useToday();
    const [format, setFormat] = usePersistentState<ExportFormat>('tv.export.format', 'xlsx');
    const [period, setPeriod] = usePersistentState<PeriodPreset>('tv.export.period', 'this_month');
    // `today` is text in year-month-day order, so its first seven characters name the month: on
    // 2026-03-17 the range starts as 2026-03-01 to 2026-03-17.
    const [days, setDays] = useState({ from: `${today.slice(0, 7)}-01`, to: today });
    const download = useReportDownload(item.type);

    // The stored period may be "custom" from another report. Without the check of `usesPeriod`, a
    // report without a period would show the range fields and send their days.
    const isCustom = item.usesPeriod && period === 'custom';
    const isComplete = days.from !== '' && days.to !== '';
    // Days written year first sort as text in calendar order. Equal days are fine and give a range
    // of one day. An empty field is ruled out first, because any day is greater than an empty
    // text.
    const isReversed = isComplete && days.from > days.to;

    function save() {
      // Spreading false adds nothing, so a report without a period sends just the format, a preset
      // adds `period`, and a custom range also adds `from` and `to`.
      const query = { format, ...(item.usesPeriod && { period }), ...(isCustom && days) };
      download.mutate(query, {
        onSuccess() {
          toast.success('Relatório baixado!', {
            description: 'Confira a pasta de downloads do seu aparelho.',
          });
          onClose();
        },
      });
    }

    return (
      <FormSheet
        open={open}
        onOpenChange={onClose}
        title={item.label}
        description={item.description}
        submitLabel="Baixar relatório"
        submitIcon={<DownloadSimple />}
        canSubmit={!isCustom || (isComplete && !isReversed)}
        isSending={download.isPending}
        onSubmit={save}
      >
        {item.usesPeriod ? (
          <SelectField
            label="Período"
            value={period}
            onChange={(event) => setPeriod(event.target.value as PeriodPreset)}
          >
            {allPeriods.map((preset) => (
              <option key={preset} value={preset}>
                {PERIOD_LABELS[preset]}
              </option>
            ))}
          </SelectField>
        ) : (
          <p className="text-ink-2">Este relatório mostra a situação de hoje (não usa período).</p>
        )}
        {isCustom && (
          <DayRangeFields
            {...days}
            maxFrom={days.to || today}
            maxTo={today}
            error={isReversed && 'A data final vem antes da inicial.'}
            onChange={(change) => setDays({ ...days, ...change })}
          />
        )}
        <section className="grid grid-cols-1 gap-1.5">
          <h3 className="text-label font-medium">Formato</h3>
          <OptionCards
            aria-label="Formato"
            columns={3}
            value={format}
            onChange={setFormat}
            options={formats}
          />
        </section>
      </FormSheet>
    );
  },
);
