import { createCopyTable, formatCopy } from '#i18n/copy/copyTable.ts';

export interface MentionCopy {
  /** Names the list of people that one may mention. */
  readonly listbox: string;
  readonly friend: string;
  /** Stands below the list where not everybody hears of a mention. */
  readonly wontNotify: string;
  /** Stands beside a person who comes with a note code: each code is another reason for the same. */
  readonly notNotified: string;
  member(communityName: string): string;
  mentionedYou(name: string): string;
}

const texts = createCopyTable({
  listbox: [
    'People to mention',
    'Bahsedebileceğin kişiler',
    'Personen zum Erwähnen',
    'Personnes à mentionner',
    'Personas que puedes mencionar',
    'Persone da menzionare',
    'Pessoas que podes mencionar',
    'Mensen om te vermelden',
    'Osoby, o których można wspomnieć',
    'Кого можно упомянуть',
  ],
  friend: [
    'Friend',
    'Arkadaş',
    'Befreundet',
    'Parmi tes amis',
    'Entre tus amistades',
    'Tra i tuoi amici',
    'Entre os teus amigos',
    'Vriend',
    'Wśród znajomych',
    'Среди друзей',
  ],
  member: [
    'In {community}',
    '{community} üyesi',
    'In {community}',
    'Membre de {community}',
    'En {community}',
    'In {community}',
    'Em {community}',
    'In {community}',
    'W {community}',
    'В сообществе {community}',
  ],
  wontNotify: [
    'Only people who can read here are told about a mention.',
    'Bir bahsetme yalnızca burayı okuyabilenlere bildirilir.',
    'Von einer Erwähnung erfährt nur, wer hier mitlesen kann.',
    'Seules les personnes qui peuvent lire ici apprennent qu’on les mentionne.',
    'Solo se avisa de una mención a quien puede leer aquí.',
    'Solo chi può leggere qui viene a sapere di una menzione.',
    'Só quem pode ler aqui fica a saber de uma menção.',
    'Alleen wie hier kan meelezen, hoort van een vermelding.',
    'O wspomnieniu dowie się tylko ten, kto może tu czytać.',
    'Об упоминании узнает только тот, кто может здесь читать.',
  ],
  notNotified: [
    'Won’t be notified',
    'Bildirim almaz',
    'Erfährt nichts davon',
    'Ne sera pas au courant',
    'No recibirá ningún aviso',
    'Non riceverà una notifica',
    'Não recebe aviso',
    'Krijgt geen melding',
    'Nie dostanie powiadomienia',
    'Не получит уведомления',
  ],
  mentionedYou: [
    '{name} mentioned you',
    '{name} senden bahsetti',
    '{name} hat dich erwähnt',
    '{name} te mentionne',
    '{name} te ha mencionado',
    '{name} ti ha menzionato',
    '{name} mencionou-te',
    '{name} heeft je vermeld',
    '{name} wspomina o tobie',
    '{name} упоминает тебя',
  ],
});

export function mentionCopy(language: unknown): MentionCopy {
  const { listbox, friend, wontNotify, notNotified, member, mentionedYou } = texts(language);
  return {
    listbox,
    friend,
    wontNotify,
    notNotified,
    member: community => formatCopy(member, { community }),
    mentionedYou: name => formatCopy(mentionedYou, { name }),
  };
}
