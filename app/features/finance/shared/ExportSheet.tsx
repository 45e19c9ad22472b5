/*
 * Lets a member pick a report, a file format and, where the report depends on it, a period, and
 * then downloads the file. The list of reports comes from `useExportTypes` and is narrowed to
 * those the member may export and the caller wants to offer. The report in use is derived from
 * that list on each render, and the form, the radio buttons and the download all follow it.
 */
import { type ExportFormat, type PeriodValue, periodToQuery } from '@torvi/contracts';
import { cx, FormSheet, SegmentedControl, Skeleton, toast } from '@torvi/ui';
import { useState } from 'react';
import { usePersistentState } from '#core/browser/usePersistentState.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { PeriodFilter } from '#core/period/PeriodFilter.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import DownloadSimple from '~icons/ph/download-simple';
import FileCsv from '~icons/ph/file-csv';
import FilePdf from '~icons/ph/file-pdf';
import FileXls from '~icons/ph/file-xls';
import { useExportTypes, useReportDownload } from '../api/exports.ts';

/**
 * `as const` keeps the values as literals, so that they fit `ExportFormat` when passed to
 * `setFormat`.
 */
const formats = [
  { value: 'xlsx', label: 'Excel', icon: <FileXls /> },
  { value: 'pdf', label: 'PDF', icon: <FilePdf /> },
  { value: 'csv', label: 'CSV', icon: <FileCsv /> },
] as const;

interface ExportSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Period that is selected at first. */
  period: PeriodValue;
  /** Types of the reports to offer. Absent: all reports. */
  only?: readonly string[] | undefined;
  /**
   * Report selected at first. If it isn't offered, the first one in the list is selected.
   */
  defaultType?: string | undefined;
}

/** Downloads a report as an Excel, PDF or CSV file. */
export function ExportSheet({
  open,
  onOpenChange,
  period: startPeriod,
  only,
  defaultType,
}: ExportSheetProps) {
  const { timezone } = useMe().company;
  // The format is kept in persistent state, while period and report start from the props.
  const [format, setFormat] = usePersistentState<ExportFormat>('tv.export.format', 'xlsx');
  // The prop only sets the initial state: if it changes while the sheet stays mounted, the
  // selected period remains.
  const [period, setPeriod] = useState(startPeriod);
  // Holds what was asked for, not what is in use: it may name a report that isn't loaded or
  // offered. Read `report` for the actual one.
  const [picked, setPicked] = useState(defaultType);
  const types = useExportTypes();
  // Empty while the list loads or if loading failed, which leaves `report` undefined and the
  // submit button disabled. An empty `only` also offers nothing; leaving it out offers all allowed
  // reports.
  const offered = (types.data ?? []).filter(
    ({ type, allowed }) => allowed && (!only || only.includes(type)),
  );
  // Falls back during render, so no effect has to correct the state once the list arrives. With
  // "a" and "b" offered and "c" picked, "a" is used.
  const report = offered.find(({ type }) => type === picked) ?? offered[0];
  // Hooks must run on every render, so this one is called even without a report. `canSubmit` is
  // false in that case.
  const download = useReportDownload(report?.type ?? '');
  const formatName = formats.find(({ value }) => value === format)?.label;

  function save() {
    // Spreading `false` or `undefined` adds nothing, so a report that doesn't use a period is
    // requested with the format alone, even if a period was selected for another report before.
    const query = { format, ...(report?.usesPeriod && periodToQuery(period)) };
    download.mutate(query, {
      onSuccess() {
        toast.success('Relatório gerado!', {
          description: 'O arquivo foi baixado no seu aparelho.',
        });
        // Closes on success only, so a failed download leaves the sheet open with its choices.
        onOpenChange(false);
      },
    });
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Exportar relatório"
      description="Baixe os dados da loja para abrir no Excel, imprimir ou enviar ao contador."
      submitLabel={`Baixar ${formatName}`}
      submitIcon={<DownloadSimple />}
      canSubmit={report !== undefined}
      isSending={download.isPending}
      onSubmit={save}
    >
      <fieldset className="grid gap-2">
        <legend className="mb-1.5 text-label font-medium">Relatório</legend>
        {types.isPending ? (
          ['um', 'dois', 'tres'].map((row) => <Skeleton key={row} className="h-12 rounded-lg" />)
        ) : types.isLoadingError ? (
          <LoadError
            flush
            title="Não foi possível carregar os relatórios"
            error={types.error}
            onRetry={types.refetch}
          />
        ) : offered.length === 0 ? (
          <p className="text-ink-2">Nenhum relatório disponível para o seu acesso.</p>
        ) : (
          offered.map(({ type, label, description }) => {
            // Compares with `report` and not with `picked`, so the fallback is shown as selected
            // too.
            const isChosen = type === report?.type;
            return (
              <label
                key={type}
                className={cx(
                  'flex cursor-pointer gap-3 rounded-lg px-3.5 py-3 inset-ring',
                  isChosen ? 'bg-primary-soft inset-ring-primary' : 'inset-ring-line-strong',
                )}
              >
                <input
                  type="radio"
                  name="relatorio"
                  checked={isChosen}
                  onChange={() => setPicked(type)}
                  className="mt-1 accent-primary"
                />
                <span>
                  <span className="block font-medium">{label}</span>
                  {isChosen && <span className="block text-caption text-ink-2">{description}</span>}
                </span>
              </label>
            );
          })
        )}
      </fieldset>
      <section className="grid gap-1.5">
        <h3 className="text-label font-medium">Formato</h3>
        <SegmentedControl
          aria-label="Formato"
          value={format}
          onChange={setFormat}
          options={formats}
          className="flex w-full"
        />
      </section>
      {report && (
        <section className="grid gap-1.5">
          {report.usesPeriod ? (
            <>
              <h3 className="text-label font-medium">Período</h3>
              <PeriodFilter value={period} onChange={setPeriod} tz={timezone} />
            </>
          ) : (
            <p className="text-label text-ink-2">
              Este relatório traz a situação atual (não depende de período).
            </p>
          )}
        </section>
      )}
    </FormSheet>
  );
}
