import type { Translation } from '../../../catalogues/catalogue.ts';
import type { dubbing as english } from '../../en/late/dubbing.ts';

export const dubbing = {
  about:
    'Neem alleen je eigen stem op. Corvela stuurt de opnamen naar ElevenLabs, dat controleert of de stem van jou is en het model traint. Er is minstens 30 minuten nodig. Voor elke stream wordt apart toestemming gevraagd.',
  begin: 'Beginnen',
  challenge: 'Controletekst ophalen',
  failed: 'Deze stap is niet gelukt. Controleer de toegang tot de microfoon of probeer het opnieuw.',
  language: 'Je stem spreekt',
  notOpen: 'Nasynchronisatie is voor jou nog niet beschikbaar.',
  read: 'Lees de tekst in de afbeelding hardop voor met je eigen stem.',
  ready: 'Je stem is klaar voor nasynchronisatie.',
  record: 'Opnemen',
  refresh: 'Status bekijken',
  remove: 'Mijn stem verwijderen',
  removeAsk: 'Je stemmodel en opnamen verwijderen?',
  send: 'Opname versturen',
  stop: 'Opname stoppen',
  title: 'Je stem voor nasynchronisatie instellen',
  train: 'Stem trainen',
} satisfies Translation<typeof english>;
