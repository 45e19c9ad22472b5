import { Button, Field, Input } from '@torvi/ui';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';

/** Shows the URL to which the provider sends payment notifications, with a button to copy it. */
export function WebhookAddress({ url }: { url: string }) {
  const { wasCopied, copyText } = useCopyWithToast();
  const hand = () =>
    copyText(
      url,
      'URL copiada. Cole no painel do Mercado Pago.',
      'Não foi possível copiar. Selecione a URL e copie.',
    );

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
