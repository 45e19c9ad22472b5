import type { ClientType } from '@torvi/contracts';

/** What the desktop shell puts on the window. */
interface DesktopBridge {
  isDesktop: boolean;
  /** Prints a complete HTML document; without `silent` through the print dialog. */
  printHtml?: (html: string, options?: { silent?: boolean; widthMm?: number }) => Promise<unknown>;
}

/** What the mobile shell puts on the window. A plug-in that a phone lacks is absent. */
interface MobileBridge {
  platform: 'android' | 'ios' | 'web';
  secureStore?: SecureStore;
  scanner?: ScannerPlugin;
  haptics?: { notify: (type: 'SUCCESS') => Promise<unknown> };
  statusBar?: BarPlugin;
  systemBars?: BarPlugin;
}

export interface SecureStore {
  read: (key: string) => Promise<string | null>;
  write: (key: string, value: string, options: SecureWriteOptions) => Promise<unknown>;
  remove: (key: string) => Promise<unknown>;
}

interface SecureWriteOptions {
  /** Copies the entry to the user's other devices. */
  synchronize: boolean;
  accessLevel: number;
}

export interface ScannerPlugin {
  /** Some Android phones install the reader's module at its first use. */
  isModuleAvailable?: () => Promise<boolean>;
  installModule?: () => Promise<unknown>;
  /** Resolves to the function that stops listening. */
  onInstallProgress?: (listener: (event: InstallProgress) => void) => Promise<() => void>;
  scan: (options: { formats: string[]; autoZoom: boolean }) => Promise<ScannedCode[]>;
}

export interface InstallProgress {
  /** 4: installed; 3 and 5: failed. */
  state: number;
  progress?: number;
}

export interface ScannedCode {
  rawValue?: string;
  displayValue?: string;
  format?: string;
}

export type BarStyle = 'DEFAULT' | 'DARK' | 'LIGHT';

interface BarPlugin {
  setStyle: (style: BarStyle) => Promise<unknown>;
}

declare global {
  interface Window {
    torviDesktop?: DesktopBridge;
    torviMobile?: MobileBridge;
  }
}

const shellWindow = typeof window === 'undefined' ? undefined : window;

export const desktopBridge = shellWindow?.torviDesktop;
export const mobileBridge = shellWindow?.torviMobile;

export const isDesktopShell = desktopBridge?.isDesktop === true;
export const isNativeApp = mobileBridge !== undefined && mobileBridge.platform !== 'web';

/** Decided once: a running app never changes its shell. */
export const clientType: ClientType = isNativeApp ? 'mobile' : isDesktopShell ? 'desktop' : 'web';
