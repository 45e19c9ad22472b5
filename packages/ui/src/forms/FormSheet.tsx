import { type ReactNode, useId } from 'react';
import { Button, type ButtonProps } from '../buttons/Button.tsx';
import { Spoken } from '../feedback/Spoken.tsx';
import { Sheet } from '../overlays/Sheet.tsx';
import type { SheetProps } from '../overlays/SheetPanel.tsx';
import { Form } from './Form.tsx';

interface FormSheetProps extends Omit<SheetProps, 'footer' | 'role'> {
  onSubmit: () => unknown;
  submitLabel: ReactNode;
  submitIcon?: ReactNode;
  submitVariant?: ButtonProps['variant'];
  /** Enables the main button. On by default. A press on the disabled button leads to the first missing field. */
  canSubmit?: boolean | undefined;
  isSending?: boolean | undefined;
  /** Second button before the main one. */
  otherAction?: ReactNode;
  /** Text of a button that closes the sheet. Undefined: there is no such button. */
  cancelLabel?: string | undefined;
  /** Content that replaces the form after it was sent. False or undefined: the form is shown. */
  result?: SheetContent | false | undefined;
}

type SheetContent = Pick<
  SheetProps,
  'title' | 'description' | 'footer' | 'modalLocked' | 'children'
>;

/** Shows a sheet that contains a single form. Its children are the fields. */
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
        {/* Announces the new title: after a submit by keyboard, the focus is on a button, and screen readers would
            say nothing else. */}
        <Spoken>{typeof result.title === 'string' && result.title}</Spoken>
        {result.children}
      </Sheet>
    );
  }

  const isAlone = !otherAction && !cancelLabel;
  return (
    <Sheet
      {...sheet}
      // The request may still be refused. Closing the sheet now would lose what was typed.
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
