import {
  type ComponentProps,
  cloneElement,
  type MouseEvent,
  type ReactElement,
  type ReactNode,
} from 'react';
import { announceControlName } from '../feedback/announceToScreenReader.ts';
import { leadToMissing } from '../fields/missingField.ts';
import { cx } from '../lib/cx.ts';
import { type ButtonLook, buttonClasses, isMainAction } from './buttonClasses.ts';
import { Spinner } from './Spinner.tsx';

interface PlainButtonProps extends ButtonLook, ComponentProps<'button'> {
  asChild?: false;
  /** Shows a spinner and disables the button while its action runs. */
  loading?: boolean | undefined;
  leftIcon?: ReactNode;
  rightIcon?: ReactNode;
}

interface ChildButtonProps extends ButtonLook, Omit<ComponentProps<'button'>, 'children' | 'type'> {
  /** Applies the button's classes to the child, typically a link, instead of rendering a `<button>`. */
  asChild: true;
  children: ReactElement<{ className?: string }>;
}

export type ButtonProps = PlainButtonProps | ChildButtonProps;

/**
 * Shows a button. A disabled main button can still be focused and pressed: a press then leads to the first missing
 * field, or reads out what is missing.
 */
export function Button({ variant, size, block, className, ...props }: ButtonProps) {
  const classes = cx(buttonClasses({ variant, size, block }), className);

  if (props.asChild) {
    const { asChild, children, disabled, ...rest } = props;
    return cloneElement(children, { ...rest, className: cx(classes, children.props.className) });
  }

  const { asChild, loading, leftIcon, rightIcon, disabled, children, ...rest } = props;
  const isResting = disabled && !loading && isMainAction(variant);
  return (
    <button
      type="button"
      {...rest}
      className={classes}
      disabled={(disabled && !isResting) || loading}
      aria-busy={loading || undefined}
      {...(isResting && { 'aria-disabled': true, onClick: answer })}
    >
      {loading && !leftIcon && !rightIcon ? (
        // The spinner takes its width from the padding on both sides, so that the button doesn't grow.
        <span className="-mx-[0.7em] inline-flex min-w-0 items-center gap-[0.5em]">
          <Spinner className="size-[0.9em]" />
          {children}
        </span>
      ) : (
        <>
          {loading ? <Spinner /> : leftIcon}
          {children}
          {!loading && rightIcon}
        </>
      )}
    </button>
  );
}

/**
 * Moves the focus to the first missing or invalid field. If there is none, screen readers announce the button's text,
 * such as "Falta R$ 169,80". Also runs on Enter in a field, which presses the form's submit button.
 */
function answer(event: MouseEvent<HTMLButtonElement>) {
  event.preventDefault();
  event.stopPropagation();
  if (!leadToMissing(event.currentTarget)) announceControlName(event.currentTarget);
}
