/*
 * Combines the description input with a button that has the AI write the text. The button only
 * calls describe.run: the request and the writing of its result happen behind the context, and the
 * new text comes back through the form. In read-only mode the button is left out and the
 * placeholder states that there is no description.
 */
import { maxProductTextLength } from '@torvi/contracts';
import { Button } from '@torvi/ui';
import { TextField } from '#core/form/TextField.tsx';
import Sparkle from '~icons/ph/sparkle-fill';
import { AiFieldBadge } from '../assistant/AiFieldBadge.tsx';
import type { ProductFormContext } from '../ProductFormContext.ts';

export function DescriptionField({ ctx }: { ctx: ProductFormContext }) {
  // While describe.pending is true, the button shows its loading state and a different label. The
  // text input stays editable meanwhile.
  const { form, readOnly, aiFields, describe } = ctx;
  return (
    <div className="grid grid-cols-1 justify-items-start gap-2 sm:col-span-2">
      <TextField
        form={form}
        name="description"
        className="w-full"
        label={
          <>
            Descrição
            <AiFieldBadge show={aiFields.has('description')} />
          </>
        }
        rows={4}
        maxLength={maxProductTextLength}
        disabled={readOnly}
        placeholder={
          readOnly ? 'Sem descrição' : 'Conte os detalhes: tecido, caimento, como usar...'
        }
      />
      {!readOnly && (
        <Button
          variant="soft"
          size="sm"
          leftIcon={<Sparkle aria-hidden="true" />}
          loading={describe.pending}
          onClick={describe.run}
          className="h-auto min-h-9 max-w-full whitespace-normal px-2.5 py-1.5 text-left text-balance"
        >
          {describe.pending ? 'Escrevendo a descrição...' : 'Experimente a descrição gerada com IA'}
        </Button>
      )}
    </div>
  );
}
