/*
 * Shows the current alerts in a card whose body depends on the state of the alerts query. While
 * the first read is pending there is a skeleton, and when it ends without data there is NotLoaded.
 * An empty list shows AllClear, so a failed read is never mistaken for having no alerts. Otherwise
 * each alert becomes an AlertRow, followed by links to its items if it has several.
 */
import { Badge, Card, IconTile, ListSkeleton, SectionTitle } from '@torvi/ui';
import { Link } from 'react-router';
import { useMaskAmounts } from '#core/money/useMaskAmounts.ts';
import { NotLoaded } from '#core/page/NotLoaded.tsx';
import CheckCircle from '~icons/ph/check-circle-fill';
import { useAlerts } from '../api/alerts.ts';
import { AlertRow } from '../shared/AlertRow.tsx';

export function AlertsList() {
  // The data is checked apart from isPending, so a list that is already there stays visible even
  // if a later refresh fails.
  const { data: alerts, isPending } = useAlerts();
  // Masks the item titles in the links below, because such a text can contain amounts. AlertRow
  // receives the alert as it is. Links appear from two items on, so an alert with one item has
  // just its row.
  const shown = useMaskAmounts();
  return (
    <section>
      <SectionTitle className="mb-3">
        Precisa de atenção{' '}
        {alerts && alerts.length > 0 && <Badge className="ml-1 align-top">{alerts.length}</Badge>}
      </SectionTitle>
      <Card className="overflow-clip">
        {isPending && <ListSkeleton rows={3} />}
        {!isPending && !alerts && <NotLoaded className="p-5 text-center" />}
        {alerts?.length === 0 && <AllClear />}
        {alerts && alerts.length > 0 && (
          <ul className="divide-y divide-line">
            {alerts.map((alert) => (
              <li key={alert.id}>
                <AlertRow alert={alert} className="px-4 py-3 sm:px-5" />
                {alert.items && alert.items.length > 1 && (
                  <ul className="flex flex-wrap gap-2 px-4 pb-3 sm:px-5">
                    {alert.items.map(({ id, title, link }) => (
                      <li key={id} className="min-w-0">
                        <Link
                          to={link}
                          className="touch-area flex h-7 items-center rounded-full bg-surface-2 px-3 text-caption font-medium inset-ring inset-ring-line transition-colors hover:bg-surface-3"
                        >
                          <span className="cut">{shown(title)}</span>
                        </Link>
                      </li>
                    ))}
                  </ul>
                )}
              </li>
            ))}
          </ul>
        )}
      </Card>
    </section>
  );
}

/**
 * Rendered for a loaded list of length 0, not for undefined data.
 */
function AllClear() {
  return (
    <div className="flex items-start gap-3 p-4 text-label sm:px-5">
      <IconTile tone="success" className="size-9 rounded-lg [&_svg]:size-5">
        <CheckCircle />
      </IconTile>
      <div>
        <p className="font-semibold">Tudo em dia</p>
        <p className="text-caption text-pretty text-ink-3">
          Nenhum alerta agora. Os avisos aparecem aqui assim que algo pedir sua atenção.
        </p>
      </div>
    </div>
  );
}
