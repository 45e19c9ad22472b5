import { type ReactNode, type SubmitEvent, useEffect, useRef } from 'react';
import { cx } from '../lib/cx.ts';

interface FormProps {
  /** `id` for a submit button outside of the form: `<Button type="submit" form={id}>`. */
  id?: string | undefined;
  onSubmit: () => unknown;
  /** Disables the fields while the form is being sent, and ignores further submits. */
  isSending?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/**
 * Shows a form. After a submit with errors, the first invalid field gets the focus. Otherwise the focus stays where it
 * was.
 */
export function Form({ id, onSubmit, isSending = false, className, children }: FormProps) {
  const form = useRef<HTMLFormElement>(null);
  /**
   * Element that had the focus when the form was sent. Null: nothing was sent, or the user has pressed something since.
   */
  const sentFrom = useRef<HTMLElement | null>(null);
  const wasInForm = useRef(false);
  /** Control that the user last changed or clicked in the form. */
  const lastUsed = useRef<HTMLElement>(null);
  /** Blocks a second submit that comes before `isSending` has been rendered. */
  const wasJustSent = useRef(false);

  function submit(event: SubmitEvent) {
    event.preventDefault();
    // In React, events of a sheet also reach the form in which the sheet is rendered.
    event.stopPropagation();
    if (isSending || wasJustSent.current) return;
    wasJustSent.current = true;
    sentFrom.current = document.activeElement as HTMLElement | null;
    wasInForm.current = form.current?.contains(sentFrom.current) ?? false;
    // Only keyboard users need the focus back. On a phone, focusing a field would open the keyboard.
    if (!sentFrom.current?.matches(':focus-visible')) lastUsed.current = null;
    onSubmit();
    setTimeout(() => {
      wasJustSent.current = false;
    });
  }

  // Runs after every render, because the server's errors arrive later than those of the form itself.
  useEffect(() => {
    if (isSending || !sentFrom.current) return;
    const atFault = form.current?.querySelector<HTMLElement>('[aria-invalid=true]');
    if (atFault) {
      sentFrom.current = null;
      atFault.scrollIntoView({ block: 'center' });
      atFault.focus({ preventScroll: true });
    } else if (document.activeElement === document.body) {
      // Disabled fields lose the focus. If the focused field was replaced, the first field of the form gets it.
      const first = () => form.current?.querySelector<HTMLElement>('input, textarea, select');
      if (sentFrom.current.isConnected) sentFrom.current.focus();
      else if (wasInForm.current) first()?.focus();
      else {
        // The form was sent from outside, for example from a bar that disappears after saving. The page must not scroll
        // then.
        lastUsed.current?.focus({ preventScroll: true });
        sentFrom.current = null;
      }
    }
  });
  const noteUse = () => {
    lastUsed.current = document.activeElement as HTMLElement | null;
  };
  const goOn = () => {
    sentFrom.current = null;
  };

  return (
    <form
      id={id}
      ref={form}
      noValidate
      onSubmit={submit}
      onChange={noteUse}
      onClick={noteUse}
      onKeyDown={goOn}
      onPointerDownCapture={goOn}
    >
      <div inert={isSending} className={cx('k:grid k:grid-cols-1 k:gap-4', className)}>
        {children}
      </div>
    </form>
  );
}
