/*
 * Sends receipts to the printer through the desktop bridge and reports the outcome in a toast. The
 * receipt's markup is wrapped in a full HTML page with its own styles, because it is printed apart
 * from the app's page.
 */
import { toast } from '@torvi/ui';
import { takeErrorMessage } from '#core/api/errors.ts';
import { desktopBridge } from '#core/platform/shells.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { blankPage, receiptPrintStyles } from '../shared/receipt/receiptPrintStyles.ts';

interface ReceiptJob {
  /** HTML of the receipt, as shown on the screen. */
  body: string;
  pageRule: string;
  widthMm: number;
  copies: number;
}

/**
 * Check this before printing: without a bridge the mutation sends nothing, yet still ends in
 * `onSuccess`.
 */
export const canPrintWithoutDialog = () => desktopBridge?.printHtml !== undefined;

/** Prints receipts without a dialog. Works only in the desktop app. */
export function usePrintWithoutDialog() {
  return useExclusiveMutation({
    async mutationFn({ body, pageRule, widthMm, copies }: ReceiptJob) {
      const styles = `<style>${receiptPrintStyles}${pageRule}${blankPage}</style>`;
      const html = `<!doctype html><html lang="pt-BR"><head><meta charset="utf-8">${styles}</head><body>${body}</body></html>`;
      // Copies go one after another, so a failure stops the rest.
      for (let copy = 0; copy < copies; copy++) {
        await desktopBridge?.printHtml?.(html, { silent: true, widthMm });
      }
    },
    onSuccess: () => toast.success('Recibo enviado para a impressora.'),
    onError: (error) => toast.error(`Não foi possível imprimir: ${takeErrorMessage(error)}`),
  });
}
