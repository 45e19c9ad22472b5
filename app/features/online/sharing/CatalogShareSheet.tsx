import { storeNameWithNoun, whatsappLink } from '@torvi/contracts';
import { Button, buttonClasses, Notice, Sheet } from '@torvi/ui';
import { canShareNatively, shareNatively } from '#core/browser/shareNatively.ts';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { CopyButton } from '#core/form/CopyField.tsx';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';
import ShareNetwork from '~icons/ph/share-network';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { CatalogLink } from '../address/CatalogLink.tsx';
import { catalogShareData } from './catalogShareData.ts';
import type { QrLink } from './printQrPage.ts';
import { QrCodeCard } from './QrCodeCard.tsx';

interface CatalogShareSheetProps extends QrLink {
  slug: string;
  open: boolean;
  onOpenChange: (open: boolean) => void;
  published: boolean;
  publishing: boolean;
  onPublish: () => void;
}

/** Shares the catalogue's URL by WhatsApp, clipboard, other apps or QR code. */
export function CatalogShareSheet({
  open,
  onOpenChange,
  published,
  publishing,
  onPublish,
  slug,
  ...link
}: CatalogShareSheetProps) {
  const { url, storeName } = link;
  const { wasCopied, copyText } = useCopyWithToast();
  const message = `Olá! Conheça o catálogo da ${storeNameWithNoun(storeName)} e faça seu pedido pelo link: ${url}`;

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Compartilhar catálogo"
      description="Divulgue no WhatsApp, na bio do Instagram e nas redes sociais."
    >
      <div className="grid grid-cols-1 gap-4">
        {!published && (
          <Notice
            tone="warning"
            title="Seu catálogo está fora do ar"
            action={
              <Button size="sm" loading={publishing} onClick={onPublish}>
                Publicar agora
              </Button>
            }
          >
            Publique para que os clientes consigam abrir o link.
          </Notice>
        )}
        <div className="flex items-center gap-2">
          <p className="min-w-0 grow rounded-lg bg-surface-2 px-3.5 py-2.5 text-ink-2 wrap-anywhere">
            <CatalogLink catalog={{ url, slug }} />
          </p>
          <CopyButton value={url} label="Link do catálogo" copiedText="Link copiado!" />
        </div>
        <div className="grid grid-cols-[minmax(0,1fr)_auto] gap-2 narrow:grid-cols-1 sm:grid-cols-2">
          <a
            href={whatsappLink(null, message)}
            target="_blank"
            rel="noopener noreferrer"
            className={buttonClasses({ variant: 'outline' })}
          >
            <WhatsappLogo className="text-success" />
            WhatsApp
          </a>
          <Button
            variant="outline"
            leftIcon={wasCopied ? <Check /> : <Copy />}
            className="max-sm:px-3.5"
            onClick={() => copyText(message, 'Mensagem copiada!')}
          >
            Copiar mensagem
          </Button>
          {canShareNatively() && (
            <Button
              variant="outline"
              leftIcon={<ShareNetwork />}
              className="col-span-full"
              onClick={() => shareNatively(catalogShareData(link))}
            >
              Mais opções
            </Button>
          )}
        </div>
        <QrCodeCard {...link} />
      </div>
    </Sheet>
  );
}
