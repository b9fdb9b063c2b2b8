/*
 * Provides the Italian texts for profiles, profile cards, friend requests and people search, as
 * flat keys checked by type against English.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { profile as english } from '../en/profile.ts';

/**
 * Wording such as "Questa persona è bloccata" and "Iscrizione a" avoids forms that depend on the
 * person's gender, which these strings are not given. popover.status joins two tokens: name
 * "Utente1" and status "Online" give "Utente1: Online".
 */
export const profile = {
  'accessibility.cover': 'Immagine di copertina di {{name}}',
  'accessibility.namedProfile': 'Profilo di {{name}}',
  'accessibility.openActivity': 'Apri {{title}}',
  'camera.changePhoto': 'Cambia foto del profilo',
  'card.blocked': 'Questa persona è bloccata. Non vedi quello che scrive.',
  'card.memberSince': 'Iscrizione a Corvela: {{date}}',
  'friend.accept': 'Accetta richiesta',
  'friend.cancel': 'Annulla richiesta',
  'friend.decline': 'Rifiuta richiesta',
  'friend.removeBody': 'Per tornare amici, qualcuno di voi dovrà inviare una nuova richiesta.',
  'friend.removeTitle': 'Rimuovere {{name}} dai tuoi amici?',
  'popover.preview': 'Anteprima del profilo di {{name}}',
  'popover.status': '{{name}}: {{status}}',
  'search.everybody': 'Persone su Corvela',
} satisfies Translation<typeof english>;
