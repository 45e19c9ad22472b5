import { BottomBar, BottomSpacer, Button, cx, Form, Notice } from '@torvi/ui';
import { type ReactNode, useId } from 'react';
import { useLeaveGuard } from '#core/navigation/useLeaveGuard.ts';
import type { PageScaffoldProps } from '#core/page/PageScaffold.tsx';
import Eye from '~icons/ph/eye';
import { SettingsPageLayout } from './SettingsPageLayout.tsx';
import type { SettingsFormState } from './useSettingsForm.ts';

interface SettingsScaffoldProps extends SettingsFormState, Omit<PageScaffoldProps, 'children'> {
  description?: ReactNode;
  /** Above the form, such as links to its cards. */
  lead?: ReactNode;
  /** The cards of the form. */
  children: ReactNode;
  /** Cards under the form that everybody may use. */
  extra?: ReactNode;
  /** A result that stays in view beside the form: a preview, a simulator. */
  aside?: ReactNode;
  asideLabel?: string | undefined;
  /** For forms that say by themselves what is missing. */
  saveDisabled?: boolean | undefined;
  saveLabel?: string | undefined;
  /** Beside the buttons, such as why it can't be saved yet. */
  saveHint?: ReactNode;
  readOnlyText?: string | undefined;
}

const leaveQuestion = {
  title: 'Sair sem salvar?',
  description: 'Você fez alterações que ainda não foram salvas.',
  confirmLabel: 'Sair sem salvar',
  cancelLabel: 'Continuar editando',
  tone: 'danger',
} as const;

/** The frame of every page that edits settings. The bar that saves shows only while there is something to save. */
export function SettingsScaffold({
  canEdit,
  isDirty,
  isSaving,
  onSave,
  onDiscard,
  lead,
  children,
  extra,
  aside,
  asideLabel,
  saveDisabled = false,
  saveLabel = 'Salvar alterações',
  saveHint = 'Você tem alterações não salvas.',
  readOnlyText = 'Você pode ver estas configurações, mas só quem tem permissão para alterar configurações pode mudá-las.',
  ...page
}: SettingsScaffoldProps) {
  const formId = useId();
  const hasUnsavedWork = canEdit && isDirty;
  const canSave = hasUnsavedWork && !saveDisabled;
  useLeaveGuard(hasUnsavedWork, leaveQuestion);

  return (
    <SettingsPageLayout {...page} width={page.width ?? (aside ? 'xl' : 'md')}>
      {lead}
      {!canEdit && (
        <Notice tone="info" icon={<Eye />}>
          {readOnlyText}
        </Notice>
      )}
      <div
        className={cx(
          'grid grid-cols-1 items-start gap-4',
          aside != null &&
            'lg:grid-cols-[minmax(0,1fr)_23.75rem] lg:gap-5 xl:grid-cols-[minmax(0,1fr)_25rem]',
        )}
      >
        <div className="grid grid-cols-1 gap-4">
          <Form id={formId} onSubmit={() => canSave && onSave()} isSending={isSaving}>
            <fieldset disabled={!canEdit} className="grid min-w-0 grid-cols-1 gap-4">
              {children}
            </fieldset>
          </Form>
          {extra}
        </div>
        {aside && (
          <aside
            aria-label={asideLabel}
            className="grid grid-cols-1 gap-4 lg:sticky lg:top-20 lg:max-h-[calc(100dvh-6rem)] lg:overflow-y-auto"
          >
            {aside}
          </aside>
        )}
      </div>

      {hasUnsavedWork && (
        <>
          <BottomSpacer />
          <BottomBar className="[&>div]:max-w-[calc(var(--container-page)-3rem)]">
            <p
              role="status"
              className="flex grow items-center gap-2 text-ink-2 text-label before:size-2 before:rounded-full before:bg-warning max-sm:sr-only"
            >
              {saveHint}
            </p>
            <Button
              variant="outline"
              size="lg"
              disabled={isSaving}
              onClick={onDiscard}
              className="max-sm:flex-1"
            >
              Descartar
            </Button>
            <Button
              type="submit"
              form={formId}
              size="lg"
              disabled={!canSave}
              loading={isSaving}
              className="max-sm:flex-2"
            >
              {saveLabel}
            </Button>
          </BottomBar>
        </>
      )}
    </SettingsPageLayout>
  );
}
