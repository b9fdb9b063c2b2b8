import type { Services } from '../../core/module.ts';

/** Nobody understands speech here. Whoever speaks is taken to say these sentences, which say just that. */
const sentences: Readonly<Record<string, readonly [string, string, string]>> = {
  en: [
    'On this computer nobody writes down what is said.',
    'These lines only show where captions appear.',
    'The real service writes here what it hears.',
  ],
  tr: [
    'Bu bilgisayarda kimse söylenenleri yazmıyor.',
    'Bu satırlar yalnızca altyazıların nerede çıktığını gösteriyor.',
    'Gerçek hizmet duyduğunu buraya yazar.',
  ],
  de: [
    'Auf diesem Computer schreibt niemand mit.',
    'Diese Zeilen zeigen nur, wo Untertitel erscheinen.',
    'Der echte Dienst schreibt hier, was er hört.',
  ],
  fr: [
    'Sur cet ordinateur, personne ne transcrit ce qui se dit.',
    'Ces lignes montrent seulement où apparaissent les sous-titres.',
    'Le vrai service écrit ici ce qu’il entend.',
  ],
  es: [
    'En este ordenador nadie transcribe lo que se dice.',
    'Estas líneas solo muestran dónde aparecen los subtítulos.',
    'El servicio real escribe aquí lo que oye.',
  ],
  it: [
    'Su questo computer nessuno trascrive ciò che si dice.',
    'Queste righe mostrano solo dove appaiono i sottotitoli.',
    'Il vero servizio scrive qui ciò che sente.',
  ],
  pt: [
    'Neste computador ninguém transcreve o que se diz.',
    'Estas linhas só mostram onde aparecem as legendas.',
    'O serviço verdadeiro escreve aqui o que ouve.',
  ],
  nl: [
    'Op deze computer schrijft niemand mee.',
    'Deze regels laten alleen zien waar ondertiteling verschijnt.',
    'De echte dienst schrijft hier wat hij hoort.',
  ],
  pl: [
    'Na tym komputerze nikt nie zapisuje tego, co się mówi.',
    'Te wiersze pokazują tylko, gdzie pojawiają się napisy.',
    'Prawdziwa usługa zapisuje tu to, co słyszy.',
  ],
  ru: [
    'На этом компьютере никто не записывает сказанное.',
    'Эти строки лишь показывают, где появляются субтитры.',
    'Настоящая служба пишет здесь то, что слышит.',
  ],
};

export const knownLanguages = Object.keys(sentences);

const length = 4_000;

export interface SampleSentence {
  readonly speaker: string;
  /** The same for as long as the sentence lasts. */
  readonly id: string;
  readonly translations: Readonly<Record<string, string>>;
}

/** What those who speak in a room at this moment are taken to say. */
export function listenTo({ mediaServer }: Pick<Services, 'mediaServer'>, room: string): SampleSentence[] {
  const number = Math.floor(Date.now() / length);
  const translations = Object.fromEntries(
    Object.entries(sentences).map(([language, said]) => [language, said[number % said.length]!]),
  );
  const speaking = mediaServer?.listGuests(room).filter(({ isSpeaking }) => isSpeaking) ?? [];
  return speaking.map(({ identity: speaker }) => ({ speaker, id: `${speaker}:${number}`, translations }));
}
