import { toast } from '@torvi/ui';
import { useCopy } from './useCopy.ts';

export function useCopyWithToast(tellsForMs?: number) {
  const { wasCopied, copy } = useCopy(tellsForMs);
  async function copyText(
    text: string,
    copiedText: string,
    failedText = 'Não foi possível copiar. Selecione o texto e copie manualmente.',
  ) {
    if (await copy(text)) toast.success(copiedText);
    else toast.error(failedText);
  }
  return { wasCopied, copyText };
}
