import { BottomBar, BottomSpacer, Button } from '@torvi/ui';

interface SaveBarProps {
  label: string;
  /** What keeps the form from being saved, or that nothing does. For screens with room for it. */
  status: string;
  disabled: boolean;
  isSaving: boolean;
  onSave: () => void;
}

export function SaveBar({ label, status, disabled, isSaving, onSave }: SaveBarProps) {
  return (
    <>
      <BottomSpacer />
      <BottomBar className="[&>div]:max-w-[calc(var(--container-page)-3rem)]">
        <p role="status" className="grow text-ink-2 text-label max-lg:hidden">
          {status}
        </p>
        <Button
          size="lg"
          disabled={disabled}
          loading={isSaving}
          onClick={onSave}
          className="max-lg:w-full lg:min-w-56"
        >
          {label}
        </Button>
      </BottomBar>
    </>
  );
}
