import {
  formatOrderNumber,
  type PaperWidth,
  type ReceiptData,
  whatsappLink,
} from '@torvi/contracts';
import { AppHeader, BottomBar, BottomSpacer, Button, SegmentedControl } from '@torvi/ui';
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { openLink } from '#core/browser/openLink.ts';
import { pageRule, thermalPaperMm } from '#core/browser/paper.ts';
import { useStyleSheet } from '#core/browser/useStyleSheet.ts';
import { BackButton } from '#core/page/BackButton.tsx';
import { WindowTitle } from '#core/page/WindowTitle.tsx';
import { useQrDataUrl } from '#core/qr/useQrDataUrl.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Printer from '~icons/ph/printer';
import Receipt from '~icons/ph/receipt';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { ReceiptDocument } from '../shared/receipt/ReceiptDocument.tsx';
import { blankPage } from '../shared/receipt/receiptPrintStyles.ts';
import { receiptWhatsappText } from './receiptWhatsappText.ts';
import { useAutoPrint } from './useAutoPrint.ts';
import { canPrintWithoutDialog, usePrintWithoutDialog } from './usePrintWithoutDialog.ts';

const papers: { value: PaperWidth; label: string }[] = [
  { value: '58mm', label: '58mm' },
  { value: '80mm', label: '80mm' },
  { value: 'a4', label: 'A4' },
];

interface ReceiptPreviewProps {
  data: ReceiptData;
  back: string | true;
}

/** Shows a receipt as it will be printed, with buttons to print it or send it by WhatsApp. */
export function ReceiptPreview({ data, back }: ReceiptPreviewProps) {
  const { order, settings, pix } = data;
  const { company } = useMe();
  const [paper, setPaper] = useState(settings.paperWidth);
  const sheet = useRef<HTMLDivElement>(null);
  const page = pageRule(paper, useHeight(sheet));
  useStyleSheet(`${page}@media print{${blankPage}}`);

  const printer = usePrintWithoutDialog();
  const widthMm = canPrintWithoutDialog() && paper !== 'a4' ? thermalPaperMm[paper] : undefined;
  const openDialog = () => window.print();
  function printAtOnce() {
    if (!widthMm) return openDialog();
    const body = sheet.current?.innerHTML ?? '';
    printer.mutate({ body, pageRule: page, widthMm, copies: settings.copies ?? 1 });
  }
  useAutoPrint({ openDialog, printAtOnce });

  const title = `Recibo ${formatOrderNumber(order.number)}`;
  return (
    <>
      <WindowTitle>{title}</WindowTitle>
      <AppHeader
        className="print:hidden"
        left={<BackButton to={back} variant="on-dark" />}
        title={title}
        right={
          <SegmentedControl
            aria-label="Papel"
            size="sm"
            value={paper}
            onChange={setPaper}
            options={papers}
          />
        }
      />
      <main className="px-4 py-6 print:p-0">
        <div
          ref={sheet}
          className="mx-auto w-fit max-w-full overflow-x-auto rounded-xs shadow-float print:mx-0 print:overflow-visible print:rounded-none print:shadow-none"
        >
          <ReceiptDocument data={data} paper={paper} qr={useQrDataUrl(pix?.payload, 360)} />
        </div>
        <p className="mx-auto mt-4 max-w-empty text-center text-caption text-ink-3 print:hidden">
          {paper === 'a4'
            ? 'Dica: na janela de impressão, deixe a escala em 100% e as margens como "Nenhuma". Para salvar em PDF, escolha "Salvar como PDF".'
            : `Dica: na impressora térmica, escolha o papel de ${paper} e desative as margens na janela de impressão.`}
        </p>
        <div className="print:hidden">
          <BottomSpacer />
        </div>
      </main>
      <BottomBar className="print:hidden narrow:[&>div]:flex-wrap">
        <Button
          variant="outline"
          size="lg"
          leftIcon={<WhatsappLogo />}
          className="lg:ml-auto"
          onClick={() =>
            openLink(whatsappLink(order.customerPhone, receiptWhatsappText(data, company)))
          }
        >
          WhatsApp
        </Button>
        {widthMm && (
          <Button
            variant="outline"
            size="lg"
            leftIcon={<Receipt />}
            loading={printer.isPending}
            onClick={printAtOnce}
          >
            Imprimir na térmica
          </Button>
        )}
        <Button
          size="lg"
          className="grow lg:mr-auto lg:grow-0 lg:px-12"
          leftIcon={<Printer />}
          onClick={openDialog}
        >
          Imprimir
        </Button>
      </BottomBar>
    </>
  );
}

/** Returns the height of an element in pixels, and updates it. Undefined: not measured yet. */
function useHeight(element: RefObject<HTMLElement | null>): number | undefined {
  const [height, setHeight] = useState<number>();
  useLayoutEffect(() => {
    if (!element.current) return;
    const observer = new ResizeObserver(([entry]) => setHeight(entry?.contentRect.height));
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [element]);
  return height;
}
