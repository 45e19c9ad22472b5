import type { ClientType } from '@torvi/contracts';

/** Functions that the desktop app adds to `window`. */
interface DesktopBridge {
  isDesktop: boolean;
  /** Prints a complete HTML document. Shows the print dialog unless `silent` is set. */
  printHtml?: (html: string, options?: { silent?: boolean; widthMm?: number }) => Promise<unknown>;
}

/** Functions that the mobile app adds to `window`. Absent: the phone doesn't support them. */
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
  /** Whether the entry is copied to the user's other devices. */
  synchronize: boolean;
  accessLevel: number;
}

export interface ScannerPlugin {
  /** Tells whether the scanner's module is installed. Some Android phones install the module at its first use. */
  isModuleAvailable?: () => Promise<boolean>;
  installModule?: () => Promise<unknown>;
  /** Reports the progress of an installation. Resolves to a function that stops the reports. */
  onInstallProgress?: (listener: (event: InstallProgress) => void) => Promise<() => void>;
  scan: (options: { formats: string[]; autoZoom: boolean }) => Promise<ScannedCode[]>;
}

export interface InstallProgress {
  /** State of the installation. 4: installed; 3 and 5: failed. */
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

export const clientType: ClientType = isNativeApp ? 'mobile' : isDesktopShell ? 'desktop' : 'web';
