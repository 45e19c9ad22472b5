/*
 * Loads the postal price table and draws it for one service and one kind of route. `ReadRecord`
 * deals with loading and failure, then passes the data to `TableViewer`. There, the chosen service
 * decides which zones are on offer, the zone decides the columns, and the weight brackets of the
 * service give the rows. Prices are found by column code and then by row position, so each price
 * list must be in the same order as `brackets`.
 */
import {
  formatDayMonthYear,
  formatMoney,
  type PostalFamily,
  type ShippingReferenceTable,
} from '@torvi/contracts';
import { Collapsible, cx, SegmentedControl, Skeleton } from '@torvi/ui';
import { useState } from 'react';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useShippingTable } from '../api/shipping.ts';

/**
 * The `Record` type demands a label for each family, so a new family in the type does not compile
 * until it is named here. For a family that the data has and this map lacks, the selector falls
 * back to the zone's own label.
 */
const familyLabels: Record<PostalFamily, string> = {
  L: 'Local',
  E: 'Estadual',
  N: 'Capitais',
  I: 'Interestadual',
  P: 'Interior',
};

/** Shows the official postal prices by weight and distance, for one service and one type of route at a time. */
export function ReferenceTable() {
  return (
    <ReadRecord
      flush
      read={useShippingTable(true)}
      title="Não foi possível carregar a tabela"
      skeleton={
        <div role="status" aria-label="Carregando a tabela" className="grid gap-3">
          <Skeleton className="h-16 rounded-lg" />
          <Skeleton className="h-72 rounded-lg" />
        </div>
      }
    >
      {(data) => <TableViewer data={data} />}
    </ReadRecord>
  );
}

/**
 * Keeps the user's two choices in state and works out on each render what can be shown for them.
 * The selectors display the worked-out service and zone, not the raw choices, so they match the
 * table below them.
 */
function TableViewer({ data }: { data: ShippingReferenceTable }) {
  const { table, services, zones, sources } = data;
  // Starting wishes, not guarantees: if the data has no "pac" service or no "E" zone on offer, the
  // fallbacks below pick the first one available.
  const [chosenService, setService] = useState<string>('pac');
  const [chosenFamily, setFamily] = useState<PostalFamily>('E');

  // Undefined only when the list of services is empty.
  const service = services.find(({ key }) => key === chosenService) ?? services[0];
  // Keeps a zone if the service has a column for at least one of its levels. The list depends on
  // the service, so switching service can add or remove route options. Family "P" is left out for
  // all services.
  const offered = zones.filter(
    ({ family, levels }) =>
      family !== 'P' && levels.some(({ code }) => service?.columns.includes(code)),
  );
  // The chosen family is not reset when the service lacks it. Say the user picks "N" and then a
  // service without those columns: the first zone on offer is shown, and going back to the earlier
  // service shows "N" again.
  const zone = offered.find(({ family }) => family === chosenFamily) ?? offered[0];
  // Covers a table without services and a service without any zone on offer. Below this line both
  // values are known to exist.
  if (!service || !zone) return null;

  // A zone stays on offer with a single matching level, so its other levels may have no column in
  // this service. They are dropped here.
  const priced = zone.levels.filter(({ code }) => service.columns.includes(code));
  // The local family gets one column, its first priced level. `reachText` captions all codes that
  // start with "L" as "mesma cidade", so more columns would carry the same caption.
  const levels = zone.family === 'L' ? priced.slice(0, 1) : priced;
  // `tabular-nums` gives digits equal width, so right-aligned prices line up from row to row.
  const cell = 'px-3 py-2 text-right whitespace-nowrap tabular-nums';
  // The first column stays in place while the table scrolls sideways. It needs its own background,
  // or the prices would show through as they pass under it.
  const head = 'sticky left-0 bg-surface px-3 py-2 text-left font-medium whitespace-nowrap';
  return (
    <div className="grid grid-cols-1 gap-4 text-label">
      <div>
        <p className="font-semibold">{table.label}</p>
        <p className="text-caption text-ink-3">
          Vigência a partir de {formatDayMonthYear(table.validFrom)}. Valores para 1 volume, sem
          ajustes da loja.
        </p>
      </div>
      <div className="flex flex-wrap gap-3">
        <SegmentedControl
          aria-label="Serviço"
          value={service.key}
          onChange={setService}
          options={services.map(({ key, label }) => ({ value: key, label }))}
        />
        <SegmentedControl
          aria-label="Trecho"
          value={zone.family}
          onChange={setFamily}
          options={offered.map(({ family, label }) => ({
            value: family,
            label: familyLabels[family] ?? label,
          }))}
        />
      </div>
      <p className="text-ink-2">
        <b className="text-ink">{zone.label}:</b> {zone.description}
      </p>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls must be in reach of the keyboard */}
      <div tabIndex={0} className="overflow-x-auto rounded-lg border border-line">
        <table className="w-full text-caption">
          <caption className="sr-only">
            {service.label}, trecho {zone.label}, preço por faixa de peso
          </caption>
          <thead className="border-line border-b">
            <tr>
              <th scope="col" className={head}>
                Peso
              </th>
              {levels.map(({ code }, index) => (
                <th key={code} scope="col" className={cx(cell, 'font-medium')}>
                  {code}
                  <span className="block font-normal text-ink-3">{reachText(levels, index)}</span>
                </th>
              ))}
            </tr>
          </thead>
          <tbody className="divide-y divide-line">
            {service.brackets.map(({ label, upToGrams }, row) => (
              <tr key={upToGrams}>
                <th scope="row" className={head}>
                  {label}
                </th>
                {levels.map(({ code }) => (
                  <td key={code} className={cell}>
                    {formatMoney(service.prices[code]?.[row] ?? 0)}
                  </td>
                ))}
              </tr>
            ))}
            <tr>
              <th scope="row" className={head}>
                Kg adicional
              </th>
              {levels.map(({ code }) => (
                <td key={code} className={cell}>
                  + {formatMoney(service.extraKgCents[code] ?? 0)}
                </td>
              ))}
            </tr>
            <tr>
              <th scope="row" className={head}>
                Prazo
              </th>
              {levels.map(({ code }) => (
                <td key={code} className={cell}>
                  {service.etaDays[code] ?? '-'}{' '}
                  {service.etaDays[code] === 1 ? 'dia útil' : 'dias úteis'}
                </td>
              ))}
            </tr>
          </tbody>
        </table>
      </div>
      <ul className="grid list-disc gap-1 pl-5 text-caption text-ink-2">
        {table.notes.map((note) => (
          <li key={note}>{note}</li>
        ))}
      </ul>
      <Collapsible title={`Fontes (${sources.length})`}>
        <ul className="grid gap-1">
          {sources.map(({ label, url }) => (
            <li key={url}>
              <a
                href={url}
                target="_blank"
                rel="noreferrer"
                className="touch-area text-primary-strong underline"
              >
                {label}
              </a>
            </li>
          ))}
        </ul>
      </Collapsible>
    </div>
  );
}

/** Returns the distance that a price column covers: "até 1.100 km", "acima de 1100 km", "mesma cidade". */
function reachText(
  levels: ShippingReferenceTable['zones'][number]['levels'],
  index: number,
): string {
  // The empty object keeps the destructuring from throwing when `index` is outside the list.
  const { code, upToKm } = levels[index] ?? {};
  // Tested before the distance, so a local column reads "mesma cidade" even if it has a limit in
  // km.
  if (code?.startsWith('L')) return 'mesma cidade';
  if (upToKm) return `até ${upToKm.toLocaleString('pt-BR')} km`;
  // A column without an upper limit starts where the one before it ends, so the levels must run
  // from near to far. After a column with `upToKm` 600, it reads "acima de 600 km". For index 0
  // there is no column before it, which gives "qualquer distância".
  const before = levels[index - 1]?.upToKm;
  return before ? `acima de ${before} km` : 'qualquer distância';
}
