import { cx, Form, Notice } from '@torvi/ui';
import { type ReactNode, useId } from 'react';
import { SaveBar } from '#core/form/SaveBar.tsx';
import type { PageScaffoldProps } from '#core/page/PageScaffold.tsx';
import Eye from '~icons/ph/eye';
import { SettingsPageLayout } from './SettingsPageLayout.tsx';
import type { SettingsFormState } from './useSettingsForm.ts';

interface SettingsScaffoldProps extends SettingsFormState, Omit<PageScaffoldProps, 'children'> {
  description?: ReactNode;
  /** Content above the form, such as links to its cards. */
  lead?: ReactNode;
  /** Cards with the fields of the form. */
  children: ReactNode;
  /** Cards below the form, which stay usable for users who can't change the settings. */
  extra?: ReactNode;
  /** Content that stays visible beside the form, such as a preview. */
  aside?: ReactNode;
  asideLabel?: string | undefined;
  /** Whether saving is disabled. The form itself then has to say what is missing. */
  saveDisabled?: boolean | undefined;
  saveLabel?: string | undefined;
  /** Text beside the buttons, such as the reason why saving isn't possible yet. */
  saveHint?: ReactNode;
  readOnlyText?: string | undefined;
}

/** Shows the frame of a page that edits settings. The save bar appears only while there are unsaved changes. */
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
        <div className="@container grid grid-cols-1 gap-4">
          <Form id={formId} onSubmit={() => canSave && onSave()} isSending={isSaving}>
            <fieldset disabled={!canEdit} className="grid min-w-0 grid-cols-1 gap-4">
              {children}
            </fieldset>
          </Form>
          {extra}
        </div>
        {aside && (
          <aside
            // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls must be in reach of the keyboard
            tabIndex={0}
            aria-label={asideLabel}
            className={cx(
              'grid grid-cols-1 gap-4 lg:sticky lg:top-20 lg:overflow-y-auto',
              // Leaves room for the save bar while the bar is visible.
              hasUnsavedWork ? 'lg:max-h-[calc(100dvh-11rem)]' : 'lg:max-h-[calc(100dvh-6rem)]',
            )}
          >
            {aside}
          </aside>
        )}
      </div>

      {hasUnsavedWork && (
        <SaveBar
          form={formId}
          label={saveLabel}
          unsavedWork="Você fez alterações que ainda não foram salvas."
          status={
            <span className="flex items-center gap-2 before:size-2 before:shrink-0 before:rounded-full before:bg-warning">
              {saveHint}
            </span>
          }
          disabled={!canSave}
          isSaving={isSaving}
          onDiscard={onDiscard}
          className={aside ? '[&>div]:max-w-[calc(var(--container-page)-3rem)]' : undefined}
        />
      )}
    </SettingsPageLayout>
  );
}
