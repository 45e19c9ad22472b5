import { BottomBar, BottomSpacer, Button } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useUnsavedWork } from './useUnsavedWork.ts';

type SaveBarProps = (SavesForm | SavesByItself) & {
  label: string;
  icon?: ReactNode;
  /** Text that says what would be lost. Shown when the user wants to leave the page. False: everything is saved. */
  unsavedWork: string | false;
  /** Text beside the buttons, such as what is still missing. Only on the desktop layout. */
  status?: ReactNode;
  /** Second button before the main one. Only on the desktop layout. */
  otherAction?: ReactNode;
  /** Discards the changes. Absent: there is no button for that. */
  onDiscard?: (() => void) | undefined;
  disabled?: boolean | undefined;
  isSaving: boolean;
  className?: string | undefined;
};

interface SavesForm {
  /** `id` of the form that the button submits. */
  form: string;
  onSave?: never;
}

interface SavesByItself {
  form?: never;
  onSave: () => void;
}

/**
 * Shows the save button of a page, always visible at the bottom. Asks before the user leaves the page with unsaved
 * work.
 */
export function SaveBar({
  label,
  icon,
  unsavedWork,
  status,
  otherAction,
  onDiscard,
  disabled,
  isSaving,
  form,
  onSave,
  className,
}: SaveBarProps) {
  useUnsavedWork(unsavedWork !== false, unsavedWork || '', isSaving);
  return (
    <>
      <BottomSpacer />
      <BottomBar className={className}>
        <p role="status" className="grow text-ink-2 text-label max-lg:hidden">
          {status}
        </p>
        {otherAction && <div className="max-lg:hidden">{otherAction}</div>}
        {onDiscard && (
          <Button variant="outline" size="lg" disabled={isSaving} onClick={onDiscard}>
            Descartar
          </Button>
        )}
        <Button
          type={form ? 'submit' : 'button'}
          form={form}
          size="lg"
          disabled={disabled}
          loading={isSaving}
          leftIcon={icon}
          onClick={onSave}
          className="max-lg:w-full lg:min-w-56"
        >
          {label}
        </Button>
      </BottomBar>
    </>
  );
}
