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
  /** Shows that the action runs; the button cannot be pressed meanwhile. */
  loading?: boolean | undefined;
  leftIcon?: ReactNode;
  rightIcon?: ReactNode;
}

interface ChildButtonProps extends ButtonLook, Omit<ComponentProps<'button'>, 'children' | 'type'> {
  /** Gives the look to the child instead, typically a link. */
  asChild: true;
  children: ReactElement<{ className?: string }>;
}

export type ButtonProps = PlainButtonProps | ChildButtonProps;

/**
 * A main button tells what it still waits for: with its text, or by leading to the field. So while it is disabled it
 * can be read and pressed.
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
        // Without an icon whose room it could take, it borrows from the padding at both sides: the width stays.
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

/** Shows the field that is still missing, or reads out "Falta R$ 169,80". Also for the Enter in its form. */
function answer(event: MouseEvent<HTMLButtonElement>) {
  event.preventDefault();
  event.stopPropagation();
  if (!leadToMissing(event.currentTarget)) announceControlName(event.currentTarget);
}
