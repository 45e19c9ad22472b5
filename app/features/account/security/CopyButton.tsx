import { Button } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useCopy } from '#core/browser/useCopy.ts';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';

interface CopyButtonProps {
  text: string;
  copiedLabel: string;
  children: ReactNode;
}

export function CopyButton({ text, copiedLabel, children }: CopyButtonProps) {
  const { wasCopied, copy } = useCopy();
  return (
    <Button
      variant="soft"
      size="sm"
      leftIcon={wasCopied ? <Check /> : <Copy />}
      onClick={() => copy(text)}
    >
      {wasCopied ? copiedLabel : children}
    </Button>
  );
}
