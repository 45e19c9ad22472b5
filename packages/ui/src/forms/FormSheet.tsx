import { type ReactNode, useId } from 'react';
import { Button, type ButtonProps } from '../buttons/Button.tsx';
import { Spoken } from '../feedback/Spoken.tsx';
import { Sheet } from '../overlays/Sheet.tsx';
import type { SheetProps } from '../overlays/SheetPanel.tsx';
import { Form } from './Form.tsx';

interface FormSheetProps extends Omit<SheetProps, 'footer' | 'role'> {
  onSubmit: () => unknown;
  /** What the main button says it does. */
  submitLabel: ReactNode;
  submitIcon?: ReactNode;
  submitVariant?: ButtonProps['variant'];
  /** Without it the main button rests: for forms that say by themselves what is missing. */
  canSubmit?: boolean | undefined;
  isSending?: boolean | undefined;
  /** A second button before the main one. */
  otherAction?: ReactNode;
  /** Adds a button with this text that closes the sheet. */
  cancelLabel?: string | undefined;
  /** What the sheet shows once the form has done its work, where it doesn't just close. */
  result?: SheetContent | false | undefined;
}

type SheetContent = Pick<
  SheetProps,
  'title' | 'description' | 'footer' | 'modalLocked' | 'children'
>;

/** A sheet that is one form. Its children are the fields. */
export function FormSheet({
  onSubmit,
  submitLabel,
  submitIcon,
  submitVariant,
  canSubmit = true,
  isSending = false,
  otherAction,
  cancelLabel,
  result,
  modalLocked,
  children,
  ...sheet
}: FormSheetProps) {
  const formId = useId();
  if (result) {
    return (
      <Sheet {...sheet} description={undefined} {...result}>
        {/* Who has sent it by keyboard goes on at a button, and hears nothing of the rest. */}
        <Spoken>{typeof result.title === 'string' && result.title}</Spoken>
        {result.children}
      </Sheet>
    );
  }

  const isAlone = !otherAction && !cancelLabel;
  return (
    <Sheet
      {...sheet}
      // An answer may still be a refusal: what was typed must be there then.
      modalLocked={modalLocked || isSending}
      footer={
        <>
          {otherAction}
          {cancelLabel && (
            <Button
              variant="outline"
              size="lg"
              disabled={isSending}
              onClick={() => sheet.onOpenChange(false)}
            >
              {cancelLabel}
            </Button>
          )}
          <Button
            type="submit"
            form={formId}
            size="lg"
            block={isAlone}
            className={isAlone ? undefined : 'md:grow'}
            variant={submitVariant}
            leftIcon={submitIcon}
            disabled={!canSubmit}
            loading={isSending}
          >
            {submitLabel}
          </Button>
        </>
      }
    >
      <Form id={formId} onSubmit={onSubmit} isSending={isSending}>
        {children}
      </Form>
    </Sheet>
  );
}
