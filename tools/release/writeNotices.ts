import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

interface Manifest {
  name: string;
  version: string;
  license?: string;
}

const isTerms = (file: string) => /^(?:licen[cs]e|copying|notice|third-party)/i.test(file);

/** The names, versions and terms of the packages in these folders, as their authors have written them. */
export function writeNotices(packages: string[]): string {
  const notices = packages.map(folder => {
    const { name, version, license }: Manifest = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));
    const terms = readdirSync(folder)
      .filter(isTerms)
      .map(file => readFileSync(join(folder, file), 'utf8').trim());
    if (!license && !terms.length) throw new Error(`${name} doesn't say under which terms it may be passed on.`);
    return { title: `${name} ${version}`, text: [license, ...terms].filter(Boolean).join('\n\n') };
  });
  const sorted = new Map(
    notices.sort((a, b) => a.title.localeCompare(b.title)).map(({ title, text }) => [title, text]),
  );
  const line = '-'.repeat(80);
  return [
    'Corvela contains the work of others, who have given it away under these terms.',
    ...Array.from(sorted, ([title, text]) => `${line}\n${title}\n${line}\n\n${text}`),
  ].join('\n\n\n');
}
