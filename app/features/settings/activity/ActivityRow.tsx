/*
 * Renders one log entry as a button: who acted, what was done and when, with badges for support
 * access and changed fields. The texts come from the shared entry helpers, and optional parts are
 * left out when those return nothing. A click is only reported to the parent, which shows the
 * details.
 */
import { type AuditEntry, auditActionLabel, countLabel, formatTime } from '@torvi/contracts';
import { Avatar, Badge, cx } from '@torvi/ui';
import { actorName, amountText, severityLooks, summaryText } from './entryTexts.ts';

interface ActivityRowProps {
  entry: AuditEntry;
  timezone: string;
  onOpen: () => void;
}

export function ActivityRow({ entry, timezone, onOpen }: ActivityRowProps) {
  // The badge counts the top-level fields in the changes. The sheet can list more lines than that,
  // since one changed list may give several.
  const { action, actorType, occurredAt, impersonatorId, changes, severity } = entry;
  const actor = actorName(entry);
  // Undefined if the summary would only repeat the action's label, as "Registrou uma venda" does
  // for a completed sale.
  const summary = summaryText(entry);
  const amount = amountText(entry);
  const { dot, label } = severityLooks[severity];
  // Support staff share one avatar name, although the text below may name the person. The blank
  // names fall back to "Sistema" where the avatar is rendered, which is why that line uses || and
  // not ??.
  const initials = { user: actor, admin: 'Suporte', system: '', public: '', webhook: '' };
  return (
    <button
      type="button"
      onClick={onOpen}
      className="flex w-full gap-3 px-4 py-3 text-left -outline-offset-2 transition-colors duration-fast hover:bg-surface-2"
    >
      <span className="relative mt-0.5 h-fit shrink-0">
        <Avatar name={initials[actorType] || 'Sistema'} size={36} />
        {dot && (
          <span
            role="img"
            aria-label={label}
            className={cx(
              'absolute -top-0.5 -right-0.5 size-3 rounded-full ring-2 ring-surface',
              dot,
            )}
          />
        )}
      </span>
      <span className="min-w-0 grow">
        <span className="flex items-baseline justify-between gap-3 font-medium">
          <span className="wrap-anywhere">{auditActionLabel(action)}</span>
          {amount && <span className="shrink-0 tabular-nums">{amount}</span>}
        </span>
        {summary && (
          <span className="line-clamp-2 text-label text-ink-2 wrap-anywhere">{summary}</span>
        )}
        <span className="mt-0.5 flex flex-wrap items-center gap-x-2 gap-y-1 text-caption text-ink-3">
          <span className="wrap-anywhere">
            {actor} · {formatTime(occurredAt, timezone)}
          </span>
          {impersonatorId && <Badge tone="warning">via suporte</Badge>}
          {changes && (
            <Badge>{countLabel(Object.keys(changes).length, 'alteração', 'alterações')}</Badge>
          )}
        </span>
      </span>
    </button>
  );
}
