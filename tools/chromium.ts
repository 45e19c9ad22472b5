import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { createRequire } from 'node:module';
import { delimiter, join } from 'node:path';
import { chromium } from '@playwright/test';

/** Program names in order of preference. The first has no window and runs the tests in half the time. */
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome'];

/**
 * Options for starting Chromium. They turn off its background requests, which fail again and again in a closed network.
 */
export const chromiumArgs = [
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--disable-quic',
];

/** Returns the path of a Chromium browser. Installs one if the machine has none. */
export function findChromium(): string {
  const found = installed();
  if (found) return found;

  console.log('No Chromium here yet: installing one.');
  const run = (command: string, ...args: string[]) =>
    execFileSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'] });
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    run('apt-get', 'update', '-qq');
    run('apt-get', 'install', '-y', '-qq', 'chromium-headless-shell', 'fonts-liberation');
  } else {
    // Runs the installer's script directly: on Windows, `npx` can only be started through a shell.
    const playwright = createRequire(import.meta.url).resolve('@playwright/test/cli');
    run(process.execPath, playwright, 'install', 'chromium');
  }
  const fresh = installed();
  if (!fresh) throw new Error('Set CHROMIUM to the path of a Chromium browser.');
  return fresh;
}

function installed(): string | undefined {
  const folders = process.env['PATH']?.split(delimiter) ?? [];
  const onPath = folders.flatMap((folder) => names.map((name) => join(folder, name)));
  return [process.env['CHROMIUM'], ...onPath, chromium.executablePath()].find(
    (path) => path && existsSync(path),
  );
}
