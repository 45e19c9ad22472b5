/*
 * Renders a dismissible banner that names the fields to check after the AI has filled in the form.
 * It keeps no state of its own: closing it only calls onClose, so the parent decides whether it
 * stays visible.
 */
import { IconButton } from '@torvi/ui';
import Sparkle from '~icons/ph/sparkle-fill';
import X from '~icons/ph/x';

/** Asks the user to check the AI's texts before saving. */
export function AiNotice({ onClose }: { onClose: () => void }) {
  return (
    <div
      role="status"
      className="mb-4 flex animate-rise items-start gap-3 rounded-2xl bg-primary-soft py-2 pr-2 pl-4 text-label"
    >
      <Sparkle aria-hidden="true" className="mt-2.5 size-5 shrink-0 text-primary-strong" />
      <p className="grow py-2">
        <b className="font-semibold">Gerado com IA: revise.</b> Confira nome, descrição, categoria e
        variações antes de salvar. Os campos preenchidos têm o selo <i>IA</i>.
      </p>
      <IconButton aria-label="Fechar aviso" onClick={onClose}>
        <X />
      </IconButton>
    </div>
  );
}
