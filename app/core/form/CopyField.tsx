import { IconButton, Input } from '@torvi/ui';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';
import { useCopyWithToast } from '../browser/useCopyWithToast.ts';

interface CopyFieldProps {
  value: string;
  /** Name of the text, such as "Link". The button is then called "Copiar link". */
  label: string;
  copiedText?: string;
  id?: string;
}

export function CopyField({ id, ...copy }: CopyFieldProps) {
  const { value, label } = copy;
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
      <CopyButton {...copy} />
    </div>
  );
}

/** Shows only the button that copies a text, for screens that show the text in another way. */
export function CopyButton({ value, label, copiedText = 'Copiado!' }: Omit<CopyFieldProps, 'id'>) {
  const { wasCopied, copyText } = useCopyWithToast();
  return (
    <IconButton
      variant="outline"
      aria-label={`Copiar ${label.toLowerCase()}`}
      title="Copiar"
      onClick={() => copyText(value, copiedText)}
    >
      {wasCopied ? <Check /> : <Copy />}
    </IconButton>
  );
}
