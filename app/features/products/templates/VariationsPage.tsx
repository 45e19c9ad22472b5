/*
 * Lets users with the right permission manage the variation templates, and tells others whom to
 * ask for it. A single state, `edited`, controls the sheet: null keeps it closed, and any draft
 * opens it. The header button and the empty list supply an empty draft, a suggestion supplies a
 * filled one, and a row supplies the saved template with its id, which makes the sheet update it
 * instead of creating another.
 */
import { countLabel, type VariationTemplate } from '@torvi/contracts';
import { toast, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { NoAccess } from '#core/page/NoAccess.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Plus from '~icons/ph/plus-bold';
import { useVariationTemplateMutations, useVariationTemplates } from '../api/variationTemplates.ts';
import { SavedTemplates } from './SavedTemplates.tsx';
import { Suggestions } from './Suggestions.tsx';
import { TemplateSheet } from './TemplateSheet.tsx';
import { suggestionsLeft, type TemplateDraft } from './templateSuggestions.ts';

const title = 'Modelos de variação';
/**
 * Used for each new template and also as the sheet's content while it is closed, so it must not be
 * modified in place.
 */
const emptyDraft: TemplateDraft = { name: '', values: [] };

/**
 * The editor is a component of its own because hooks can't be called conditionally. This way, its
 * query and mutations are set up only for users who may manage products.
 */
export function VariationsPage() {
  const back = useBackTarget(paths.products);
  const canManage = usePermission('products.manage');
  if (canManage) return <TemplatesEditor back={back} />;
  return (
    <NoAccess
      title={title}
      back={back}
      advice="Peça ao responsável pela loja a permissão “Cadastrar e editar produtos”."
    />
  );
}

function TemplatesEditor({ back }: { back: string | true }) {
  const list = useVariationTemplates();
  const { remove } = useVariationTemplateMutations();
  const [edited, edit] = useState<TemplateDraft | null>(null);
  const confirm = useConfirm();
  // Suggestions depend on the saved templates, so none are shown until these have loaded. If
  // loading fails without any data, an empty list is used and the suggestions can still appear.
  const suggestions = list.isPending ? [] : suggestionsLeft(list.data ?? []);

  // Waits for the user's answer before anything is deleted. Only the template goes, and the toast
  // appears once the deletion has succeeded.
  async function askToDelete({ id, name }: VariationTemplate) {
    const isConfirmed = await confirm({
      title: `Excluir o modelo "${name}"?`,
      description: 'Os produtos que já usam esses valores não mudam.',
      confirmLabel: 'Excluir modelo',
      tone: 'danger',
    });
    if (isConfirmed) remove.mutate(id, { onSuccess: () => toast.success('Modelo excluído') });
  }

  return (
    <PageScaffold
      title={title}
      subtitle={list.data && countLabel(list.data.length, 'modelo', 'modelos')}
      back={back}
      width="md"
      className="grid grid-cols-1 gap-4"
      actions={
        <HeaderAction
          showLabel
          icon={<Plus />}
          label="Novo modelo"
          onClick={() => edit(emptyDraft)}
        />
      }
    >
      <p className="text-label text-ink-2">
        Crie grades prontas, como tamanhos ou cores, e aplique em qualquer produto com 1 toque na
        seção Variantes.
      </p>
      <SavedTemplates
        list={list}
        onCreate={() => edit(emptyDraft)}
        onEdit={edit}
        onDelete={askToDelete}
      />
      {suggestions.length > 0 && <Suggestions suggestions={suggestions} onChoose={edit} />}
      <TemplateSheet
        open={edited !== null}
        template={edited ?? emptyDraft}
        onClose={() => edit(null)}
      />
    </PageScaffold>
  );
}
