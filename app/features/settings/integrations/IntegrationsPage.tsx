/*
 * Presents the partner platforms on which the store's products can appear and leads the user to
 * the screen where the integration is configured. The page changes nothing and holds no state: the
 * session says whether the catalogue is published, and one permission check decides whether links
 * or plain text are shown. The channel cards come from the `partnerChannels` table, so a new
 * platform needs an entry there and no change here. The dark panel at the end describes the steps
 * and gets the result of the permission check from the page.
 */
import { Button, Card, cx, Notice } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { SettingsPageLayout } from '#core/settings/SettingsPageLayout.tsx';
import ArrowRight from '~icons/ph/arrow-right';
import Check from '~icons/ph/check-bold';
import { partnerChannels } from './partnerChannels.tsx';

/** Explains how to show the catalogue's products on Instagram, Facebook and Google. */
export function IntegrationsPage() {
  // The catalogue can be absent from the session. `!catalog?.isPublished` treats that like an
  // unpublished one, so the warning appears in both cases.
  const { catalog } = useMe();
  // Affects two places: without the permission the warning keeps its text but gets `false` as its
  // action, and the panel at the end asks the user to turn to whoever manages the catalogue.
  const canManage = usePermission('catalog.manage');

  return (
    <SettingsPageLayout
      title="Integrar com parceiros"
      description="Os produtos do catálogo online viram vitrine no Instagram, no Facebook e no Google. Preço, foto e estoque se atualizam sozinhos pelo feed do catálogo."
    >
      {!catalog?.isPublished && (
        <Notice
          tone="warning"
          title="Publique seu catálogo primeiro"
          action={
            canManage && (
              <Button asChild variant="outline" size="sm">
                <Link to={paths.catalog}>Ir para o catálogo</Link>
              </Button>
            )
          }
        >
          As integrações usam o catálogo online como vitrine.
        </Notice>
      )}
      <Card className="divide-y divide-line">
        {partnerChannels.map(({ name, icon, tileClass, text, requirements }) => (
          <section key={name} className="flex gap-3.5 p-4 sm:px-5">
            <span
              aria-hidden="true"
              className={cx(
                'grid size-11 shrink-0 place-items-center rounded-lg text-on-primary [&_svg]:size-6',
                tileClass,
              )}
            >
              {icon}
            </span>
            <div className="min-w-0">
              <h2 className="font-semibold text-title">{name}</h2>
              <p className="text-pretty text-ink-2 text-label">{text}</p>
              <ul className="mt-2.5 flex flex-wrap gap-x-5 gap-y-1 text-label">
                {requirements.map((requirement) => (
                  <li key={requirement} className="flex gap-1.5">
                    <Check aria-hidden="true" className="mt-1 size-3.5 shrink-0 text-success" />
                    {requirement}
                  </li>
                ))}
              </ul>
            </div>
          </section>
        ))}
      </Card>
      <HowItWorks canManage={canManage} />
    </SettingsPageLayout>
  );
}

/**
 * The order matters, because the numbers shown come from the array position: an entry inserted in
 * the middle renumbers those after it. Each text also serves as its React key, so no two may be
 * equal.
 */
const steps = [
  'Publique o catálogo online com fotos e preços.',
  'Copie o link do feed de produtos na tela de integrações.',
  'Cole o link no Gerenciador de Comércio da Meta ou no Google Merchant Center.',
];

/**
 * Closes the page with the numbered steps, followed by a link to the integrations section of the
 * catalogue for those who may manage it.
 */
function HowItWorks({ canManage }: { canManage: boolean }) {
  // The number circles are hidden from screen readers, since the ordered list already conveys the
  // position. Positions start at 0, so the first circle shows 0 + 1 = 1.
  return (
    <section data-theme="dark" className="grid gap-4 rounded-3xl bg-dark p-5 text-ink">
      <h2 className="font-semibold text-title">Como funciona</h2>
      <ol className="grid gap-2.5">
        {steps.map((step, position) => (
          <li key={step} className="flex gap-3">
            <span
              aria-hidden="true"
              className="grid size-6 shrink-0 place-items-center rounded-full bg-dark-2 text-accent text-caption font-semibold"
            >
              {position + 1}
            </span>
            {step}
          </li>
        ))}
      </ol>
      {canManage ? (
        <Button asChild variant="accent" className="justify-self-start max-sm:justify-self-stretch">
          <Link to={paths.catalogSection('integracoes')}>
            Configurar integrações
            <ArrowRight />
          </Link>
        </Button>
      ) : (
        <p className="text-ink-2">Peça a quem gerencia o catálogo online para configurar.</p>
      )}
    </section>
  );
}
