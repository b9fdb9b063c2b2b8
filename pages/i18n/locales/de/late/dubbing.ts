import type { Translation } from '../../../catalogues/catalogue.ts';
import type { dubbing as english } from '../../en/late/dubbing.ts';

export const dubbing = {
  about:
    'Nimm nur deine eigene Stimme auf. Corvela schickt die Aufnahmen an ElevenLabs, wo geprüft wird, dass es deine ist, und ein Modell davon entsteht. Es braucht mindestens 30 Minuten. Für jeden Stream wirst du neu gefragt.',
  begin: 'Einrichtung beginnen',
  challenge: 'Text zur Prüfung holen',
  failed: 'Dieser Schritt hat nicht geklappt. Prüfe den Zugriff auf das Mikrofon oder versuch es noch einmal.',
  language: 'Deine Stimme spricht',
  notOpen: 'Synchronisation gibt es für dich noch nicht.',
  read: 'Lies den Text im Bild mit deiner eigenen Stimme vor.',
  ready: 'Deine Stimme ist bereit.',
  record: 'Aufnehmen',
  refresh: 'Stand prüfen',
  remove: 'Meine Stimme entfernen',
  removeAsk: 'Dein Stimmmodell und die Aufnahmen entfernen?',
  send: 'Aufnahme senden',
  stop: 'Aufnahme beenden',
  title: 'Deine Stimme für die Synchronisation',
  train: 'Stimme trainieren',
} satisfies Translation<typeof english>;
