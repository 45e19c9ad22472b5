import { Button, Field, Input, toast } from '@torvi/ui';
import { useCopy } from '#core/browser/useCopy.ts';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';

/** Where the provider sends its notices of payments, to be pasted there. */
export function WebhookAddress({ url }: { url: string }) {
  const { wasCopied, copy } = useCopy();

  async function hand() {
    if (await copy(url)) toast.success('URL copiada. Cole no painel do Mercado Pago.');
    else toast.error('Não foi possível copiar. Selecione a URL e copie.');
  }

  return (
    <Field label="URL do webhook">
      {(control) => (
        <div className="flex gap-2">
          <Input
            {...control}
            readOnly
            value={url}
            title={url}
            onFocus={({ target }) => target.select()}
            className="font-mono text-label"
          />
          <Button
            variant="outline"
            className="shrink-0"
            leftIcon={wasCopied ? <Check /> : <Copy />}
            onClick={hand}
          >
            {wasCopied ? 'Copiada' : 'Copiar'}
          </Button>
        </div>
      )}
    </Field>
  );
}
