/*
 * Flips the `hidden` flag of the privacy store through a header button that rerenders with it.
 */
import Eye from '~icons/ph/eye';
import EyeSlash from '~icons/ph/eye-slash';
import { usePrivacyStore } from '../money/usePrivacyStore.ts';
import { HeaderAction } from './HeaderAction.tsx';

/** Shows the button that hides or shows all amounts. */
export function PrivacyAction() {
  const hidden = usePrivacyStore((privacy) => privacy.hidden);
  const toggle = usePrivacyStore((privacy) => privacy.toggle);
  // The icon shows the current state, while the label names what a press will do.
  return (
    <HeaderAction
      icon={hidden ? <EyeSlash /> : <Eye />}
      label={hidden ? 'Mostrar valores' : 'Ocultar valores'}
      onClick={toggle}
    />
  );
}
