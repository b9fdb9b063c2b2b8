/**
 * The file without what telephones write into photos and films: where they were taken, and with what. Others save what
 * they are shown, and would find somebody's home in it.
 */
export async function forgetOrigin(file: File): Promise<File> {
  // What can't be read any more is refused by whoever stores it.
  const content = await file.arrayBuffer().catch(() => undefined);
  if (!content || content.byteLength < 12) return file;
  const bytes = new DataView(content);
  if (bytes.getUint16(0) === 0xff_d8) cleanPhoto(bytes);
  else if (bytes.getUint32(4) === nameOf('ftyp')) cleanFilm(bytes, 0, bytes.byteLength);
  else if (bytes.getUint32(0) === nameOf('\u0089PNG')) cleanPng(bytes);
  else if (bytes.getUint32(8) === nameOf('WEBP')) cleanWebp(bytes);
  else return file;
  return new File([content], file.name, { type: file.type, lastModified: file.lastModified });
}

const partOf = ({ buffer }: DataView, from: number, to: number) => new Uint8Array(buffer).subarray(from, to);

/** A JPEG begins with segments that describe it. Nothing moves in the file, as some of them point at others. */
function cleanPhoto(bytes: DataView): void {
  const notes = 0xff_e1;
  const image = 0xff_da;
  for (let at = 2; at + 4 < bytes.byteLength; ) {
    const kind = bytes.getUint16(at);
    const end = at + 2 + bytes.getUint16(at + 2);
    if (kind === image) cleanMoments(partOf(bytes, end, bytes.byteLength));
    if (kind < 0xff_00 || kind === image) return;
    if (kind === notes) cleanNotes(partOf(bytes, at + 4, end));
    at = end;
  }
}

/** Many telephones put a short film behind the photo, of the moments around it and with their sound. Nobody sees it here. */
function cleanMoments(rest: Uint8Array): void {
  const film = new TextDecoder('latin1').decode(rest).search(/\0{3}.ftyp/s);
  if (film >= 0) rest.fill(0, film);
}

function cleanNotes(notes: Uint8Array): void {
  const text = new TextDecoder('latin1').decode(notes);
  if (text.startsWith('Exif')) keepTurn(notes);
  else if (text.includes('GPS')) notes.fill(0);
}

/** How the camera was held has to stay, or the photo would lie on its side. Answers whether the notes said so. */
function keepTurn(notes: Uint8Array): boolean {
  // Some formats repeat their name, "Exif", before them.
  const begin = notes[0] === 0x45 ? 6 : 0;
  const own = notes.subarray(begin);
  const turn = readTurn(new DataView(own.buffer, own.byteOffset, own.length));
  notes.fill(0, turn && begin);
  if (turn) own.set([...letters('MM\0*'), 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, turn]);
  return turn !== undefined;
}

/** Of the entries in the first directory one tells it. */
function readTurn(notes: DataView): number | undefined {
  const entry = 12;
  const orientation = 0x01_12;
  if (notes.byteLength < 8) return undefined;
  const isLittle = notes.getUint16(0) === 0x49_49;
  const directory = notes.getUint32(4, isLittle);
  if (directory + 2 > notes.byteLength) return undefined;
  const end = directory + 2 + notes.getUint16(directory, isLittle) * entry;
  for (let at = directory + 2; at + entry <= Math.min(end, notes.byteLength); at += entry) {
    if (notes.getUint16(at, isLittle) === orientation) return notes.getUint16(at + 8, isLittle);
  }
  return undefined;
}

const letters = (text: string) => Array.from(text, letter => letter.charCodeAt(0));
const nameOf = (text: string) => letters(text).reduce((name, letter) => name * 256 + letter, 0);
const containers = ['moov', 'trak', 'udta'].map(nameOf);
const places = ['\u00a9xyz', 'loci'].map(nameOf);
const details = nameOf('meta');

/** An MP4 consists of boxes within boxes, each with its size and its name. */
function cleanFilm(bytes: DataView, from: number, to: number): void {
  for (let at = from; at + 16 <= to; ) {
    const size = bytes.getUint32(at);
    const name = bytes.getUint32(at + 4);
    // A large one has its size after its name, the last one may have none.
    const end = size === 1 ? at + Number(bytes.getBigUint64(at + 8)) : size ? at + size : to;
    if (end < at + 8 || end > to) return;
    if (containers.includes(name)) cleanFilm(bytes, at + 8, end);
    const content = partOf(bytes, at + 8, end);
    // Telephones of Apple name the place among the details, where other films have their title.
    const isByApple = () => new TextDecoder('latin1').decode(content).includes('com.apple.quicktime');
    if (places.includes(name) || (name === details && isByApple())) {
      bytes.setUint32(at + 4, nameOf('free'));
      content.fill(0);
    }
    at = end;
  }
}

const pngNotes = nameOf('eXIf');
const pngTexts = ['tEXt', 'zTXt', 'iTXt'].map(nameOf);

/** Photos of telephones become one where nobody reads their own format. Each chunk has its size, its name and a sum. */
function cleanPng(bytes: DataView): void {
  for (let at = 8; at + 12 <= bytes.byteLength; ) {
    const name = bytes.getUint32(at + 4);
    const end = at + 12 + bytes.getUint32(at);
    if (end > bytes.byteLength) return;
    if (name === pngNotes || pngTexts.includes(name)) {
      const content = partOf(bytes, at + 8, end - 4);
      if (name !== pngNotes || !keepTurn(content)) {
        bytes.setUint32(at + 4, nameOf('frEe'));
        content.fill(0);
      }
      bytes.setUint32(end - 4, sumOf(partOf(bytes, at + 4, end - 4)));
    }
    at = end;
  }
}

/** The CRC-32 that a PNG is read by. */
function sumOf(content: Uint8Array): number {
  let sum = -1;
  for (const byte of content) {
    sum ^= byte;
    for (let bit = 0; bit < 8; bit += 1) sum = (sum >>> 1) ^ (sum & 1 && 0xed_b8_83_20);
  }
  return ~sum;
}

/** Its parts begin at even places. */
function cleanWebp(bytes: DataView): void {
  for (let at = 12; at + 8 <= bytes.byteLength; ) {
    const name = bytes.getUint32(at);
    const size = bytes.getUint32(at + 4, true);
    const content = partOf(bytes, at + 8, at + 8 + size);
    if (name === nameOf('EXIF')) keepTurn(content);
    else if (name === nameOf('XMP ')) content.fill(0);
    at += 8 + size + (size % 2);
  }
}
