import { BottomBar, BottomSpacer, Button } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useUnsavedWork } from './useUnsavedWork.ts';

type SaveBarProps = (SavesForm | SavesByItself) & {
  label: string;
  icon?: ReactNode;
  /** What would be lost if the page was left now: the user is asked first. False while all is saved. */
  unsavedWork: string | false;
  /** What keeps the form from being saved, or that nothing does. For screens with room for it. */
  status?: ReactNode;
  /** A second button before the main one, on screens with room for it. */
  otherAction?: ReactNode;
  /** Takes the changes back. */
  onDiscard?: (() => void) | undefined;
  disabled?: boolean | undefined;
  isSaving: boolean;
  className?: string | undefined;
};

interface SavesForm {
  /** The `id` of the form that it sends. */
  form: string;
  onSave?: never;
}

interface SavesByItself {
  form?: never;
  onSave: () => void;
}

/**
 * The foot of a page that is a form: always in reach, with what is still missing. Nobody leaves the page with
 * unsaved work by accident.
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
