import { toast } from '@torvi/ui';
import { useCopy } from '#core/browser/useCopy.ts';

/** Copies a text for the user, and says how that went. */
export function useCopyText() {
  const { wasCopied, copy } = useCopy();
  async function copyText(text: string, copiedText: string) {
    if (await copy(text)) toast.success(copiedText);
    else toast.error('Não foi possível copiar. Selecione o texto e copie manualmente.');
  }
  return { wasCopied, copyText };
}
