import { Button, SegmentedControl, toast, useMediaQuery } from '@torvi/ui';
import { type ReactNode, useState } from 'react';
import { appName } from '#core/platform/settings.ts';
import { isNativeApp } from '#core/platform/shells.ts';
import AndroidLogo from '~icons/ph/android-logo';
import AppleLogo from '~icons/ph/apple-logo';
import DeviceMobile from '~icons/ph/device-mobile-fill';
import DownloadSimple from '~icons/ph/download-simple';
import { appAddress } from './appAddress.ts';
import { HelpNotice } from './HelpNotice.tsx';
import { HelpSection } from './HelpSection.tsx';
import { installApp, useCanInstall } from './installPrompt.ts';

type PhoneSystem = 'android' | 'iphone';

const systems = [
  { value: 'android' as const, label: 'Android', icon: <AndroidLogo /> },
  { value: 'iphone' as const, label: 'iPhone', icon: <AppleLogo /> },
];

const steps: Record<PhoneSystem, ReactNode[]> = {
  android: [
    <>
      Abra <b>{appAddress}</b> no <b>Chrome</b>.
    </>,
    <>
      Toque no menu de <b>três pontinhos</b>, no alto da tela.
    </>,
    <>
      Escolha <b>Instalar app</b> ou <b>Adicionar à tela inicial</b>.
    </>,
    <>
      Toque em <b>Instalar</b> para confirmar.
    </>,
  ],
  iphone: [
    <>
      Abra <b>{appAddress}</b> no <b>Safari</b>.
    </>,
    <>
      Toque em <b>Compartilhar</b>, o quadrado com a seta para cima.
    </>,
    <>
      Role a lista e toque em <b>Adicionar à Tela de Início</b>.
    </>,
    <>
      Toque em <b>Adicionar</b>.
    </>,
  ],
};

export function InstallGuide() {
  const isInstalled = useMediaQuery('(display-mode: standalone)') || isNativeApp;
  const canInstall = useCanInstall();
  const [system, setSystem] = useState<PhoneSystem>(() =>
    /iPhone|iPad|iPod/.test(navigator.userAgent) ? 'iphone' : 'android',
  );

  async function install() {
    if (await installApp()) toast.success('App instalado! Procure o ícone na tela inicial.');
  }

  return (
    <HelpSection id="instalar" icon={<DeviceMobile />} title="Instalar no celular">
      {isInstalled && <HelpNotice>Você já está usando o app instalado neste aparelho.</HelpNotice>}
      <p className="text-ink-2">
        Coloque o {appName} na tela inicial: ele abre em tela cheia, continua vendendo sem internet
        e não ocupa espaço como um app baixado.
      </p>
      {canInstall && (
        <Button
          variant="soft"
          leftIcon={<DownloadSimple />}
          onClick={install}
          className="justify-self-start"
        >
          Instalar agora
        </Button>
      )}
      <SegmentedControl
        aria-label="Sistema do celular"
        value={system}
        onChange={setSystem}
        options={systems}
        className="justify-self-start"
      />
      <ol className="grid gap-3">
        {steps[system].map((step, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the steps never change their order.
          <li key={index} className="flex gap-3">
            <span
              aria-hidden="true"
              className="grid size-6 shrink-0 place-items-center rounded-full bg-primary-soft text-caption font-semibold text-primary-strong"
            >
              {index + 1}
            </span>
            <span className="min-w-0 wrap-anywhere">{step}</span>
          </li>
        ))}
      </ol>
    </HelpSection>
  );
}
