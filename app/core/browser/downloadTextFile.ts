import { saveFile } from '../api/download.ts';

export function downloadTextFile(fileName: string, text: string) {
  saveFile(new Blob([text], { type: 'text/plain;charset=utf-8' }), fileName);
}
