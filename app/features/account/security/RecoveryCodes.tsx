import { brandConfig } from '@torvi/contracts';
import { Button, Checkbox, Notice } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { saveFile } from '#core/browser/saveFile.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import DownloadSimple from '~icons/ph/download-simple';
import ShieldCheck from '~icons/ph/shield-check-fill';
import { CopyButton } from './CopyButton.tsx';

interface RecoveryCodesProps {
  codes: readonly string[];
  isKept: boolean;
  onKeptChange: (isKept: boolean) => void;
}

/** Shows the recovery codes. The server returns them only once, so the user has to save them now. */
export function RecoveryCodes({ codes, isKept, onKeptChange }: RecoveryCodesProps) {
  const { email } = useMe().user;
  const list = useRef<HTMLUListElement>(null);
  // The focus moves here because the code field, which had it, was removed.
  useEffect(() => list.current?.focus(), []);

  function download() {
    const lines = [
      `Códigos de recuperação do ${brandConfig.name}`,
      `Conta: ${email}`,
      'Cada código funciona uma única vez.',
      '',
      ...codes,
      '',
    ];
    const fileName = `codigos-recuperacao-${brandConfig.name.toLowerCase()}.txt`;
    saveFile(new Blob([lines.join('\n')], { type: 'text/plain;charset=utf-8' }), fileName);
  }

  return (
    <div className="grid grid-cols-1 gap-4">
      <Notice
        tone="success"
        role="status"
        icon={<ShieldCheck />}
        title="Verificação em duas etapas ativada!"
      />
      <ul
        ref={list}
        tabIndex={-1}
        aria-label="Códigos de recuperação"
        className="grid grid-cols-2 gap-x-4 gap-y-2 rounded-lg bg-surface-2 px-3.5 py-3 text-center font-mono outline-none"
      >
        {codes.map((code) => (
          <li key={code}>{code}</li>
        ))}
      </ul>
      <div className="flex flex-wrap gap-2">
        <CopyButton text={codes.join('\n')} copiedLabel="Copiados!">
          Copiar códigos
        </CopyButton>
        <Button variant="soft" size="sm" leftIcon={<DownloadSimple />} onClick={download}>
          Baixar .txt
        </Button>
      </div>
      <Checkbox
        checked={isKept}
        onCheckedChange={onKeptChange}
        label="Guardei os códigos em um lugar seguro"
        description="Ex.: gerenciador de senhas ou papel guardado."
      />
    </div>
  );
}
