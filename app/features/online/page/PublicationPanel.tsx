/*
 * Draws the publication state it is given and passes the user's wish to change it back to the
 * caller. The background, the switch, the status line and the colour of the edit link all follow
 * the same `isPublished`, so they change together.
 */
import type { CatalogSettings } from '@torvi/contracts';
import { cx, Switch } from '@torvi/ui';
import { Link } from 'react-router';
import { CatalogLink } from '../address/CatalogLink.tsx';
import { PanelGround } from './PanelGround.tsx';
import { sheetLinkProps } from './useCatalogSheet.ts';
import type { usePublication } from './usePublication.ts';

interface PublicationPanelProps {
  catalog: CatalogSettings;
  /**
   * Comes from the page, which shares it with the badge and the share sheet. A separate state here
   * could disagree with theirs.
   */
  publication: ReturnType<typeof usePublication>;
}

/** Shows the catalogue's URL, and the switch that publishes or unpublishes it. */
export function PublicationPanel({ catalog, publication }: PublicationPanelProps) {
  // The switch has no state of its own: it shows `isPublished`, and is disabled while a change is
  // running, so that a second one can't be started from here.
  const { isPublished, isChanging, publish, takeDown } = publication;
  // Viewing and editing the address are two links side by side, because a link can't contain
  // another. `role="status"` lets screen readers announce the new state when the text changes.
  return (
    <PanelGround isPublished={isPublished}>
      <div className="flex min-h-11 items-center gap-3 lg:min-h-7">
        <label htmlFor="catalog-published" className="grow font-medium text-ink-2">
          Publicar Catálogo Online
        </label>
        <Switch
          id="catalog-published"
          aria-label="Publicar catálogo online"
          checked={isPublished}
          disabled={isChanging}
          onCheckedChange={(isOn) => (isOn ? publish() : takeDown())}
        />
      </div>
      <p className="mt-1 mb-3 text-greeting text-ink-2 wrap-anywhere lg:mt-3">
        <a
          href={catalog.url}
          target="_blank"
          rel="noopener noreferrer"
          className="underline-offset-4 hover:underline"
        >
          <CatalogLink catalog={catalog} />
        </a>{' '}
        <Link
          {...sheetLinkProps('endereco')}
          aria-label="editar endereço"
          className={cx(
            'touch-area ml-2 font-semibold text-body tracking-normal',
            isPublished ? 'text-accent' : 'text-primary-strong',
          )}
        >
          editar
        </Link>
      </p>
      <p role="status" className="flex items-start gap-2.5">
        <span
          aria-hidden="true"
          className={cx(
            'mt-2 ml-1 size-2 shrink-0 rounded-full',
            isPublished ? 'bg-accent ring-4 ring-accent/22' : 'bg-control ring-4 ring-surface-3',
          )}
        />
        {isPublished
          ? 'No ar: qualquer pessoa com o link pode ver'
          : 'Fora do ar: os clientes não conseguem abrir o link'}
      </p>
    </PanelGround>
  );
}
