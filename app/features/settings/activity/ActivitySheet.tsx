/*
 * Shows one log entry in full: the facts about who, when and where, then the changed fields,
 * further details and a footnote for reference. Raw changes are first turned into rows of three
 * kinds, and each kind has its own display. Field names and values go through shared helpers, so
 * changes and details are worded alike. Sections without content are left out.
 */
import { type AuditEntry, auditActionLabel, formatDateTime, joined } from '@torvi/contracts';
import { Badge, Button, Notice, Sheet } from '@torvi/ui';
import type { ReactNode } from 'react';
import { describeDevice } from '#core/browser/describeDevice.ts';
import ArrowRight from '~icons/ph/arrow-right';
import { type ChangeRow, changeRows } from './changes/changeRows.ts';
import { fieldLabel } from './changes/fieldLabels.ts';
import { valueText } from './changes/valueText.ts';
import { actorName, severityLooks, summaryText } from './entryTexts.ts';

/**
 * The parent owns the open state. The sheet only asks for a change through the callback, both from
 * its own controls and from the button in the footer.
 */
interface ActivitySheetProps {
  entry: AuditEntry;
  timezone: string;
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

export function ActivitySheet({ entry, timezone, open, onOpenChange }: ActivitySheetProps) {
  // An entry without changes gives an empty list, which hides the section. Fields whose old and
  // new values are equal give no row either.
  const rows = changeRows(entry.changes);
  // Only missing and blank values are dropped. Zero and false are real information and stay, which
  // a plain truthiness check would lose.
  const details = Object.entries(entry.metadata ?? {}).filter(
    ([, value]) => value != null && value !== '',
  );
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="lg"
      title={auditActionLabel(entry.action)}
      description={summaryText(entry)}
      footer={
        <Button variant="outline" size="lg" block onClick={() => onOpenChange(false)}>
          Fechar
        </Button>
      }
    >
      <div className="grid grid-cols-1 gap-5">
        {entry.impersonatorId && (
          <Notice tone="warning">
            Feito pela equipe de suporte durante um acesso autorizado à loja.
          </Notice>
        )}
        <Facts entry={entry} timezone={timezone} />
        {rows.length > 0 && (
          <Section title="O que mudou">
            {rows.map((row, at) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: an entry never changes
              <li key={at} className="px-4 py-2.5">
                <Change row={row} timezone={timezone} />
              </li>
            ))}
          </Section>
        )}
        {details.length > 0 && (
          <Section title="Detalhes">
            {details.map(([field, value]) => (
              <li key={field} className="flex flex-wrap justify-between gap-x-4 px-4 py-2.5">
                <span className="text-ink-2">{fieldLabel(field)}</span>
                <span className="wrap-anywhere">{valueText(field, value, timezone)}</span>
              </li>
            ))}
          </Section>
        )}
        <p className="text-caption text-ink-3 wrap-anywhere">{footnote(entry)}</p>
      </div>
    </Sheet>
  );
}

function Facts({ entry, timezone }: { entry: AuditEntry; timezone: string }) {
  // The email is shown only for members of the store's team. For other actors, the name alone has
  // to do.
  const { actorType, actorEmail, occurredAt, ip, userAgent, severity } = entry;
  // The same table gives the list its dots, so an entry has the same severity label in both
  // places.
  const { label, tone } = severityLooks[severity];
  return (
    <dl className="grid grid-cols-1 overflow-hidden rounded-2xl border border-line sm:grid-cols-2">
      <Fact label="Quem" note={actorType === 'user' && actorEmail}>
        {actorName(entry)}
      </Fact>
      <Fact label="Quando">{formatDateTime(occurredAt, timezone)}</Fact>
      <Fact label="De onde" note={userAgent && describeDevice(userAgent).label}>
        {ip ? `IP ${ip}` : 'Não informado'}
      </Fact>
      <Fact label="Importância">
        <Badge tone={tone}>{label}</Badge>
      </Fact>
    </dl>
  );
}

/**
 * A note that is false, null or blank renders nothing, so callers can pass a condition directly,
 * as in "actorType === 'user' && actorEmail".
 */
function Fact({ label, note, children }: { label: string; note?: ReactNode; children: ReactNode }) {
  return (
    // Each cell has a top and a left border, moved outwards by one pixel. The surrounding panel hides those at its own
    // edges, so lines appear only between cells.
    <div className="-mt-px -ml-px border-line border-t border-l px-4 py-2.5 wrap-anywhere max-sm:grid max-sm:grid-cols-[6rem_minmax(0,1fr)] max-sm:items-baseline max-sm:[&>dd]:col-start-2">
      <dt className="text-caption text-ink-3">{label}</dt>
      <dd className="font-medium">{children}</dd>
      {note && <dd className="text-caption text-ink-2">{note}</dd>}
    </div>
  );
}

/**
 * The children land directly in a list element, so callers must pass list items.
 */
function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="grid grid-cols-1 gap-2">
      <h3 className="font-semibold">{title}</h3>
      <ul className="divide-y divide-line rounded-2xl border border-line text-label">{children}</ul>
    </section>
  );
}

/**
 * The kind of the row decides the display. Notes and permissions return early, so that below them
 * only a row with an old and a new value is left, which the type checker relies on.
 */
function Change({ row, timezone }: { row: ChangeRow; timezone: string }) {
  // A record that was added to a list or removed from it has no pair of values to compare. Its
  // note already says which of the two happened, for example "Removido: Boleto".
  if (row.kind === 'note') {
    return (
      <>
        <span className="text-ink-2">{row.label}: </span>
        <span className="wrap-anywhere">{row.note}</span>
      </>
    );
  }
  // Permissions are compared as sets: only names that came or went are listed, one per line, and
  // unchanged ones don't appear.
  if (row.kind === 'permissions') {
    return (
      <>
        <span className="text-ink-2">{row.label}</span>
        {row.added.map((name) => (
          <span key={name} className="block text-primary-strong">
            + {name}
          </span>
        ))}
        {row.removed.map((name) => (
          <span key={name} className="block text-danger">
            − {name}
          </span>
        ))}
      </>
    );
  }
  // Both values are formatted with the same field key, because the key decides the format: 8990
  // and 9990 under priceCents become "R$ 89,90" and "R$ 99,90". A side without a value reads
  // "(vazio)". The del and ins elements carry the meaning of old and new, so it doesn't depend on
  // colour alone.
  const valueClasses = 'rounded-xs px-1.5 py-0.5 wrap-anywhere';
  return (
    <>
      <span className="block text-ink-2">{row.label}</span>
      <span className="mt-1 flex flex-wrap items-center gap-1.5">
        <del className={`${valueClasses} bg-danger-soft text-danger`}>
          {valueText(row.field, row.from, timezone)}
        </del>
        <ArrowRight role="img" aria-label="para" className="size-4 shrink-0 text-ink-3" />
        <ins className={`${valueClasses} bg-primary-soft text-primary-strong no-underline`}>
          {valueText(row.field, row.to, timezone)}
        </ins>
      </span>
    </>
  );
}

/**
 * Parts that don't apply are false or blank and are skipped along with their separator. Of the
 * request id, the first eight characters are shown, so the code is a shortened form and not the
 * full id.
 */
function footnote({ id, requestId, sealed }: AuditEntry): string {
  return joined(' · ', [
    `Registro nº ${id}`,
    requestId && `código ${requestId.slice(0, 8)}`,
    sealed && 'selado contra alterações',
  ]);
}
