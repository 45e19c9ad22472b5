// Explains the two usual mistakes of a first start in plain words. Older versions of Node.js can't read TypeScript, so
// this file is JavaScript without recent features.
import { existsSync } from 'node:fs';
import zlib from 'node:zlib';

// The server needs this function, which exists since Node.js 20.15.
if (!zlib.crc32) {
  exitWith(`O Torvi precisa do Node.js 20.19 ou mais novo. Aqui está o ${process.version}.`);
}
// With `NODE_ENV=production`, `npm ci` leaves out the packages that build the app.
if (!existsSync('node_modules/vite')) {
  exitWith('Faltam pacotes para montar o Torvi. Instale todos com: npm ci --include=dev');
}

/** @param {string} reason */
function exitWith(reason) {
  console.error(`\n${reason}\n`);
  process.exit(1);
}
