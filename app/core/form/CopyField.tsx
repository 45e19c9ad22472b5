import { IconButton, Input } from '@torvi/ui';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';
import { useCopyText } from '../browser/useCopyText.ts';

interface CopyFieldProps {
  value: string;
  /** Of the field, and of the button: "Copiar link". */
  label: string;
  copiedText?: string;
  id?: string;
}

/** A text to take elsewhere. */
export function CopyField({ value, label, copiedText = 'Copiado!', id }: CopyFieldProps) {
  const { wasCopied, copyText } = useCopyText();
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
        onClick={() => copyText(value, copiedText)}
      >
        {wasCopied ? <Check /> : <Copy />}
      </IconButton>
    </div>
  );
}
