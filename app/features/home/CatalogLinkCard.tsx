/*
 * Reads the catalogue from the session and shows nothing unless it's published. The copy, share
 * and open buttons each go through a hook or helper from the core, and the card only adds the
 * texts and the state of the copy icon. All three work for every user who sees the card, while the
 * link for customizing the catalogue needs a permission of its own.
 */
import { Badge, Button, Card, CardHeader, IconButton } from '@torvi/ui';
import { openLink } from '#core/browser/openLink.ts';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { useShareCatalogLink } from '#core/catalog/useShareCatalogLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ArrowSquareOut from '~icons/ph/arrow-square-out';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';
import ShareNetwork from '~icons/ph/share-network';

/** Shows the URL of the published catalogue, with buttons that copy, share and open it. */
export function CatalogLinkCard() {
  const { catalog } = useMe();
  const canManage = usePermission('catalog.manage');
  const share = useShareCatalogLink();
  const { wasCopied, copyText } = useCopyWithToast();
  // Stays below the hooks, because React needs the same hooks in the same order on each render,
  // also when the catalogue becomes published later. The optional chaining covers a session
  // without a catalogue.
  if (!catalog?.isPublished) return null;

  const { url } = catalog;
  // Copies the full URL. The card shows it without the scheme to save room, so the shown text must
  // not be used as the source here.
  const copyUrl = () => copyText(url, 'Link copiado!', 'Não foi possível copiar.');
  return (
    <Card className="flex flex-col">
      <CardHeader
        title={
          <span className="flex items-center gap-2">
            Catálogo online
            <Badge tone="success" size="sm" dot>
              No ar
            </Badge>
          </span>
        }
      />
      <div className="flex grow flex-col gap-4 p-4 text-label sm:p-5">
        <p className="text-pretty text-ink-2">
          Divulgue o link no WhatsApp e no Instagram para receber pedidos.
        </p>
        <p className="flex items-center gap-2 rounded-lg bg-surface-3 py-1 pr-1 pl-3.5">
          <span className="min-w-0 grow truncate font-mono">{url.replace(/^https?:\/\//, '')}</span>
          <IconButton aria-label="Copiar link do catálogo" onClick={copyUrl}>
            {wasCopied ? <Check /> : <Copy />}
          </IconButton>
        </p>
        <div className="grid grid-cols-2 gap-2 narrow:grid-cols-1">
          <Button variant="soft" leftIcon={<ShareNetwork />} onClick={share}>
            Compartilhar
          </Button>
          <Button variant="outline" leftIcon={<ArrowSquareOut />} onClick={() => openLink(url)}>
            Abrir
          </Button>
        </div>
        {canManage && (
          <TextLink to={paths.catalog} className="mt-auto self-start">
            Personalizar catálogo
          </TextLink>
        )}
      </div>
    </Card>
  );
}
