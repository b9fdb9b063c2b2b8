import { readFileSync } from 'node:fs';

/** What somebody says in a script, under the names of the cast. */
export interface Line {
  at: Date;
  author: string;
  text: string;
  /** Answers this person's latest message. */
  answers: string | undefined;
  reactions: { emoji: string; by: string[] }[];
  pictures: string[];
  savedBy: string[];
  /** What people say below it in the home feed. */
  comments: { author: string; text: string }[];
  remarks: string[];
  /** The address of the product that it shares. */
  product?: string;
  /** The title under which it opens a forum conversation. */
  post?: string;
  /** What it means for those who don't read its language. */
  inEnglish?: { from: string; text: string };
  poll?: { question: string; options: { text: string; by: string[] }[] };
  replies: Line[];
}

export interface Scene {
  place: string;
  lines: Line[];
}

const minute = 60_000;
const weekdays = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

/** The conversations of a file in `conversations/`. */
export function readScript(file: string): Scene[] {
  return parseScript(readFileSync(new URL(`conversations/${file}.txt`, import.meta.url), 'utf8'));
}

/**
 * Conversations as they stand in `conversations/`: blocks between empty lines, each the name of a place or a day with what
 * was said on it. Days count back from now, so that the world is always fresh, and keep their weekday, so that "see you on
 * Saturday" stays true.
 */
export function parseScript(script: string, now = new Date()): Scene[] {
  const scenes: Scene[] = [];
  for (const block of script.trim().split(/\n{2,}/)) {
    if (block.startsWith('#')) scenes.push({ place: block.slice(1), lines: [] });
    else scenes.at(-1)!.lines.push(...readDay(block.split('\n'), now));
  }
  return scenes;
}

function readDay([heading = '', ...rows]: string[], now: Date): Line[] {
  const lines: Line[] = [];
  for (const row of rows) {
    const last = lines.at(-1);
    if (/^\d/.test(row)) lines.push(readLine(row));
    else if (!last) throw new Error(`Nobody has spoken yet: ${row}`);
    else if (/^ {2}\| \d/.test(row)) last.replies.push(readLine(row.slice(4)));
    else if (row.startsWith('  | ')) readRemark(last.replies.at(-1)!, row.slice(4).trim());
    else if (!row.startsWith('    ')) readRemark(last, row.trim());
    else if (last.poll) last.poll.options.push(readOption(row.trim()));
    else last.text += `\n${row.trim()}`;
  }
  const everything = lines.flatMap(line => [line, ...line.replies]);
  const start = startOf(heading, Math.max(...everything.map(line => line.at.getTime())), now);
  for (const line of everything) line.at = new Date(start + line.at.getTime());
  return lines;
}

/** Until the day is known, `at` is the time since midnight. */
function readLine(row: string): Line {
  const [, hours, minutes, author, answers, text] = /^(\d\d):(\d\d) (\w+)(?: to (\w+))?: (.+)$/.exec(row) ?? [];
  if (!author || !text) throw new Error(`Not a line of a conversation: ${row}`);
  const at = new Date((Number(hours) * 60 + Number(minutes)) * minute);
  return {
    at,
    author,
    text,
    answers,
    reactions: [],
    pictures: [],
    savedBy: [],
    comments: [],
    remarks: [],
    replies: [],
  };
}

const languages: { [name: string]: string } = {
  French: 'fr',
  German: 'de',
  Italian: 'it',
  Portuguese: 'pt',
  Russian: 'ru',
  Turkish: 'tr',
};

function readRemark(line: Line, remark: string): void {
  const [, language = '', text] = /^from (\w+): (.+)$/.exec(remark) ?? [];
  if (text) {
    line.inEnglish = { from: languages[language]!, text };
    return;
  }
  const [, author = '', comment] = /^comment (\w+): (.+)$/.exec(remark) ?? [];
  if (comment) {
    line.comments.push({ author, text: comment });
    return;
  }
  const [, kind, content = ''] = /^(\w+)(?:: (.+))?$/.exec(remark) ?? [];
  if (kind === 'picture') line.pictures.push(...content.split(' '));
  else if (kind === 'saved') line.savedBy.push(...content.split(' '));
  else if (kind === 'product') line.product = content;
  else if (kind === 'post') line.post = content;
  else if (kind === 'poll') line.poll = { question: content, options: [] };
  else if (kind) line.remarks.push(kind);
  else
    for (const [emoji, ...by] of remark.split('  ').map(part => part.split(' ')))
      line.reactions.push({ emoji: emoji!, by });
}

function readOption(row: string) {
  const colon = row.lastIndexOf(':');
  return {
    text: row.slice(0, colon),
    by: row
      .slice(colon + 1)
      .trim()
      .split(' '),
  };
}

/** When the heading's day began, or would have begun if its last line was said so long ago. */
function startOf(heading: string, lastTime: number, now: Date): number {
  const [, amount, unit] = /^until (\d+) (minute|hour)s? ago$/.exec(heading) ?? [];
  if (amount) return now.getTime() - Number(amount) * (unit === 'hour' ? 60 : 1) * minute - lastTime;

  const midnight = (days: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() + days).getTime();
  if (heading === 'yesterday') return midnight(-1);
  const [, weekday = '', weeks] = /^(\w+), (?:last week|(\d+) weeks ago)$/.exec(heading) ?? [];
  if (!weekdays.includes(weekday)) throw new Error(`Not a day: ${heading}`);
  const sinceMonday = (now.getDay() + 6) % 7;
  return midnight(weekdays.indexOf(weekday) - sinceMonday - Number(weeks ?? 1) * 7);
}
