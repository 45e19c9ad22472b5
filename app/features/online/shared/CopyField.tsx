import { IconButton, Input, toast } from '@torvi/ui';
import { useCopy } from '#core/browser/useCopy.ts';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';

interface CopyFieldProps {
  value: string;
  /** Of the field, and of the button: "Copiar link". */
  label: string;
  copiedText?: string;
  id?: string;
}

/** A text to take elsewhere. */
export function CopyField({ value, label, copiedText = 'Copiado!', id }: CopyFieldProps) {
  const { wasCopied, copy } = useCopy();

  async function copyValue() {
    if (await copy(value)) toast.success(copiedText);
    else toast.error('Não foi possível copiar. Selecione o texto e copie manualmente.');
  }

  return (
    <div className="flex items-center gap-2">
      <Input
        id={id}
        aria-label={label}
        readOnly
        value={value}
        onFocus={({ target }) => target.select()}
        className="min-w-0 grow"
      />
      <IconButton
        variant="outline"
        aria-label={`Copiar ${label.toLowerCase()}`}
        title="Copiar"
        onClick={copyValue}
      >
        {wasCopied ? <Check /> : <Copy />}
      </IconButton>
    </div>
  );
}
