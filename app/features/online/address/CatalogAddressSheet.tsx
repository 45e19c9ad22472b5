/*
 * Lets a shop pick a new slug, previews the resulting link and saves it. Typed text passes through
 * slugFrom into state, and useSlugCheck judges the result; its findings drive the status line, the
 * field error and whether the form can be submitted. The server can still refuse on save, and that
 * refusal is kept apart from the check until the next edit or attempt.
 */
import { type CatalogSettings, maxSlugLength } from '@torvi/contracts';
import { Button, Field, FormSheet, Input, Notice, Spinner, toast, useStillOpen } from '@torvi/ui';
import { type ReactNode, useState } from 'react';
import { ApiError, takeErrorMessage } from '#core/api/errors.ts';
import CheckCircle from '~icons/ph/check-circle-fill';
import WarningCircle from '~icons/ph/warning-circle-fill';
import { useUpdateCatalog } from '../api/catalog.ts';
import { CatalogLink } from './CatalogLink.tsx';
import { aroundSlug, slugFrom } from './slug.ts';
import { useSlugCheck } from './useSlugCheck.ts';

interface CatalogAddressSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  catalog: CatalogSettings;
}

interface Refusal {
  message: string;
  /** Free slug that the server suggests. Undefined: the server didn't suggest any. */
  suggestion: string | undefined;
}

/** Changes the slug, which is the store's own part of its catalogue URL. */
export function CatalogAddressSheet({ open, onOpenChange, catalog }: CatalogAddressSheetProps) {
  // Null means the field is untouched, so the saved slug shows. An empty string is a real edit: ??
  // keeps it, so clearing the field leaves it empty instead of bringing the old slug back, and the
  // preview shows "..." in its place.
  const [typed, setTyped] = useState<string | null>(null);
  const [refusal, setRefusal] = useState<Refusal | null>(null);
  const slug = typed ?? catalog.slug;
  const check = useSlugCheck(slug, catalog.slug);
  const update = useUpdateCatalog();
  const isStillOpen = useStillOpen();
  // A taken result wins even when it carries no suggestion, so one left from a refused save is not
  // offered beside it.
  const suggestion = check.taken ? check.taken.suggestion : refusal?.suggestion;

  // Both typing and accepting a suggestion come through here. A refusal concerns the slug that was
  // sent, so it must go as soon as the slug changes.
  function type(next: string) {
    setTyped(next);
    setRefusal(null);
  }

  // Clears the last refusal first, so its message does not linger while the new attempt is under
  // way.
  function save() {
    setRefusal(null);
    update.mutate(
      { slug },
      {
        onSuccess() {
          toast.success('Endereço atualizado!', {
            description: 'Lembre-se de atualizar o link na bio do Instagram e nos seus contatos.',
          });
          onOpenChange(false);
        },
        // The check runs when the failure arrives, not when saving starts. If it returns false,
        // refusalOf is not called and no state is set.
        onError: (failure) => isStillOpen() && setRefusal(refusalOf(failure)),
      },
    );
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Endereço do catálogo"
      description="É o link que você divulga para os clientes."
      cancelLabel="Cancelar"
      submitLabel="Salvar endereço"
      canSubmit={check.isFree}
      isSending={update.isPending}
      onSubmit={save}
    >
      {aroundSlug(catalog.url, catalog.slug) && (
        <div data-theme="dark" className="-mx-5 bg-dark-in-card px-5 py-4 text-ink">
          <p className="text-caption text-ink-2">Seu link ficará assim</p>
          <p className="mt-0.5 text-heading text-ink-2 tracking-tight wrap-anywhere">
            <CatalogLink catalog={catalog} slug={slug || '...'} />
          </p>
        </div>
      )}
      <div>
        <Field
          label="Nome no endereço"
          hint="Letras minúsculas, números e hífen. Ex.: minha-loja"
          error={check.fault ?? refusal?.message}
        >
          {(control) => (
            <Input
              {...control}
              inputSize="lg"
              value={slug}
              onChange={({ target }) => type(slugFrom(target.value))}
              maxLength={maxSlugLength}
              autoComplete="off"
              autoCapitalize="none"
              spellCheck={false}
              trailing={
                <span aria-hidden="true">
                  {check.isChecking && <Spinner />}
                  {check.isFree && <CheckCircle className="text-primary-strong" />}
                  {check.taken && <WarningCircle className="text-danger" />}
                </span>
              }
            />
          )}
        </Field>
        <div role="status" className="text-label *:mt-2">
          {statusOf(check)}
        </div>
      </div>
      {suggestion && (
        <p className="flex flex-wrap items-center gap-2 text-label">
          Sugestão livre:
          <Button
            variant="soft"
            size="sm"
            className="h-auto min-h-9 py-1 whitespace-normal wrap-anywhere"
            onClick={() => type(suggestion)}
          >
            {suggestion}
          </Button>
        </p>
      )}
      {catalog.isPublished && check.isChanged && (
        <Notice tone="warning" title="O link antigo vai parar de funcionar">
          Atualize o endereço na bio do Instagram, no status do WhatsApp e reimprima os QR Codes.
        </Notice>
      )}
    </FormSheet>
  );
}

/**
 * The order of the tests matters: an unchanged slug is reported as the current address before any
 * check result is looked at.
 */
function statusOf(check: ReturnType<typeof useSlugCheck>): ReactNode {
  if (!check.isChanged) return <p>Este é o endereço atual.</p>;
  if (check.isChecking) return <p>Verificando disponibilidade...</p>;
  if (check.isFree) return <p className="font-medium text-success">Endereço disponível!</p>;
  if (check.taken) {
    return (
      <p className="font-medium text-danger">
        {check.taken.message ?? 'Este endereço já está em uso.'}
      </p>
    );
  }
  // Reached when the slug has changed but is neither being checked, free nor taken. Without a
  // failed check there is nothing to add here, as the field shows check.fault itself; with one,
  // the user can ask again.
  if (!check.hasFailed) return null;
  return (
    <p className="flex flex-wrap items-center gap-2">
      Não conseguimos verificar agora.
      <Button variant="soft" size="sm" onClick={check.askAgain}>
        Verificar de novo
      </Button>
    </p>
  );
}

/**
 * Returns the message to show and the server's suggestion. If another store has just taken the slug, the error's
 * general message is clearer than the one for the field.
 */
function refusalOf(failure: unknown): Refusal {
  const message = takeErrorMessage(failure, 'Não foi possível salvar. Tente de novo.');
  if (!(failure instanceof ApiError)) return { message, suggestion: undefined };
  const { code, fields, details } = failure;
  // The value in details is not trusted to be text: anything but a string becomes undefined, and
  // no suggestion button appears.
  const suggestion = details?.['suggestion'];
  // With code CONFLICT the general message is used even if fields has a slug entry. With another
  // code that entry wins, and a missing or empty one falls back to the general message through ||.
  return {
    message: (code !== 'CONFLICT' && fields['slug']) || message,
    suggestion: typeof suggestion === 'string' ? suggestion : undefined,
  };
}
