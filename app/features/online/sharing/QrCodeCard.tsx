import { Button, cx, Skeleton, toast } from '@torvi/ui';
import { useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { useQrDataUrl } from '#core/qr/useQrDataUrl.ts';
import DownloadSimple from '~icons/ph/download-simple';
import Printer from '~icons/ph/printer';
import { printQrPage, type QrLink } from './printQrPage.ts';
import { saveQrPoster } from './saveQrPoster.ts';

interface QrCodeCardProps extends QrLink {
  /** Whether the card is in a narrow column. The QR code is then small, with the texts beside it. */
  compact?: boolean;
}

/** Shows the catalogue's QR code, with buttons that print it or save it as an image. */
export function QrCodeCard({ compact = false, ...link }: QrCodeCardProps) {
  const image = useQrDataUrl(link.url);
  const [running, setRunning] = useState<'print' | 'save' | null>(null);

  async function run(task: 'print' | 'save') {
    setRunning(task);
    try {
      if (task === 'print') await printQrPage(link);
      else {
        await saveQrPoster(link);
        toast.success('Imagem do QR Code baixada!');
      }
    } catch (failure) {
      toast.error(errorMessage(failure, 'Não foi possível gerar o QR Code.'));
    } finally {
      setRunning(null);
    }
  }

  return (
    <section className="grid grid-cols-1 gap-3.5 rounded-2xl border border-line bg-surface p-4 lg:px-5">
      <div
        className={cx(
          'flex gap-3.5',
          compact ? 'items-start' : 'flex-col items-center text-center',
        )}
      >
        {/* Always in the light theme: cameras read QR codes best when they are dark on white. */}
        <div
          data-theme="light"
          className={cx(
            'shrink-0 rounded-xl border border-line-strong bg-surface p-1.5',
            compact ? 'size-25' : 'size-52',
          )}
        >
          {image ? (
            <img src={image} alt={`QR Code do catálogo ${link.storeName}`} className="size-full" />
          ) : (
            <Skeleton className="size-full" />
          )}
        </div>
        <div className="min-w-0">
          <h3 className="font-semibold">QR Code para o balcão</h3>
          <p className="mt-0.5 text-ink-2 text-label text-pretty">
            Imprima e cole no caixa, na vitrine ou nas sacolas.
          </p>
        </div>
      </div>
      <div className="grid grid-cols-2 gap-2">
        <Button
          variant="soft"
          size="sm"
          leftIcon={<Printer />}
          loading={running === 'print'}
          disabled={running !== null}
          onClick={() => run('print')}
        >
          Imprimir
        </Button>
        <Button
          variant="soft"
          size="sm"
          leftIcon={<DownloadSimple />}
          loading={running === 'save'}
          disabled={running !== null}
          onClick={() => run('save')}
        >
          Baixar
        </Button>
      </div>
    </section>
  );
}
