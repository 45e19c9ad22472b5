import { buffer } from 'node:stream/consumers';
import { sumOf } from '@torvi/contracts';
import PDFDocument from 'pdfkit';
import { plainLetters } from './plainLetters.ts';
import { bold, regular } from './typefaces.ts';

const ink = '#0e0e14';
const faintInk = '#62626c';
const lineColor = '#e5e5ec';

const margin = 34;
const textSize = 7.5;
const gap = 12;
const padding = 4;

interface PrintedColumn {
  title: string;
  /** Width in relation to the other columns. */
  width: number;
  isRight: boolean;
}

interface Heading {
  title: string;
  /** Name of the store. */
  owner: string;
  notes: string;
}

/** A PDF with a table on A4 pages in landscape format. Every page repeats the column titles. */
export class PrintedTable {
  readonly #doc: PDFKit.PDFDocument;
  readonly #source: string;
  readonly #columns: (PrintedColumn & { left: number; room: number })[];
  readonly #right: number;
  readonly #bottom: number;
  #top = margin;
  #pageNumber = 1;

  constructor({ title, owner, notes }: Heading, columns: readonly PrintedColumn[]) {
    this.#source = printable(`${owner} · ${title}`);
    this.#doc = new PDFDocument({
      size: 'A4',
      layout: 'landscape',
      margin,
      info: { Title: this.#source },
    });
    const { width, height } = this.#doc.page;
    this.#right = width - margin;
    this.#bottom = height - margin;

    const all = sumOf(columns, (column) => column.width);
    const scale = (this.#right - margin + gap) / all;
    let left = margin;
    this.#columns = columns.map((column) => {
      const place = { ...column, left, room: column.width * scale - gap };
      left += column.width * scale;
      return place;
    });

    this.#doc.font(bold).fontSize(16).fillColor(ink);
    this.#writeLine(title, margin, this.#top);
    this.#doc.font(regular).fontSize(9).fillColor(faintInk);
    this.#writeLine(printable(`${owner} · ${notes}`), margin, this.#top + 23);
    this.#top += 46;
    this.#beginPage();
  }

  /** Adds a row with one text for each column, on a new page if the current one is full. */
  addRow(texts: readonly string[], { isBold = false } = {}) {
    const font = isBold ? bold : regular;
    const written = texts.map(printable);
    this.#doc.font(font).fontSize(textSize);
    const height = this.#heightOf(written);
    if (this.#top + height > this.#bottom - 2 * textSize) {
      this.#doc.addPage();
      this.#top = margin;
      this.#pageNumber += 1;
      this.#beginPage();
      this.#doc.font(font);
    }
    this.#writeCells(written, height, ink);
  }

  /** Completes the PDF and returns it. No more rows can be added. */
  finish(): Promise<Buffer> {
    this.#doc.end();
    return buffer(this.#doc);
  }

  /** Writes the footer and the column titles of a new page. */
  #beginPage() {
    const doc = this.#doc.font(regular).fontSize(textSize).fillColor(faintInk);
    const foot = this.#bottom - textSize;
    const number = `Página ${this.#pageNumber}`;
    this.#writeLine(this.#source, margin, foot);
    this.#writeLine(number, this.#right - doc.widthOfString(number), foot);

    doc.font(bold);
    const titles = this.#columns.map(({ title }) => title);
    this.#writeCells(titles, this.#heightOf(titles), faintInk);
  }

  #writeCells(texts: readonly string[], height: number, color: string) {
    const doc = this.#doc.fillColor(color);
    const top = this.#top + padding;
    for (const [at, { left, room, isRight }] of this.#columns.entries()) {
      const text = texts[at] ?? '';
      const width = doc.widthOfString(text);
      if (width > room)
        doc.text(text, left, top, { width: room, align: isRight ? 'right' : 'left' });
      else if (text !== '') this.#writeLine(text, isRight ? left + room - width : left, top);
    }
    this.#top += height;
    doc.moveTo(margin, this.#top).lineTo(this.#right, this.#top).lineWidth(0.5).stroke(lineColor);
  }

  #heightOf(texts: readonly string[]): number {
    const doc = this.#doc;
    const heights = this.#columns.map(({ room }, at) => {
      const text = texts[at] ?? '';
      const isLong = doc.widthOfString(text) > room;
      return isLong ? doc.heightOfString(text, { width: room }) : doc.currentLineHeight(true);
    });
    return Math.max(...heights) + 2 * padding;
  }

  #writeLine(text: string, left: number, top: number) {
    this.#doc.text(text, left, top, { lineBreak: false });
  }
}

const unknown = /[^\s\u0020-\u00ff\u0152\u0153\u2010-\u2027\u20ac\u2122]/gu;

/**
 * Adapts a text to the PDF's font, which would print unknown characters as boxes. Letters such as "ğ" become plain
 * ones; other scripts and emoji are removed.
 */
export function printable(text: string): string {
  const known = text
    .normalize('NFC')
    .replace(unknown, (sign) => (/(?!\p{Emoji})\p{L}/u.test(sign) ? plainLetters(sign) : ''))
    .replace(unknown, '');
  return known.replace(/\s+/g, ' ').trim();
}
