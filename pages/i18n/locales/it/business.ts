/*
 * Supplies the Italian wording of a company's public page: its facts, posts, showcase, purchase
 * notes and verification. The object is plain data with flat keys, in which the dot is part of the
 * key and not a nesting level. The English object is imported only as a type, and the check at the
 * end compares the two through Translation.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { business as english } from '../en/business.ts';

/**
 * Tokens in double braces are filled outside this object, so their spelling has to survive
 * translation: with number 2, showcase.setup reads "Insieme 2". The upper-case part of a refusal
 * key is a code, not a word to translate. verified.body and verified.explanation both limit the
 * check to the company's identity, so a change to that promise has to reach both.
 */
export const business = {
  'about.category': 'Categoria',
  'about.founded': 'Fondazione',
  'about.location': 'Sede',
  'about.title': 'Informazioni',
  'about.website': 'Sito web',
  'follow.failed': 'Non è stato possibile caricare chi segue questa azienda.',
  'page.actions': 'Cosa puoi fare',
  'page.aria': 'Profilo aziendale',
  'page.namedAria': 'Profilo dell’azienda {{name}}',
  'posts.empty': 'Ancora nessun post',
  'posts.more': 'Altri post',
  'posts.products': 'Prodotti in questo post',
  'posts.title': 'Post',
  'purchase.body':
    'I link dei prodotti si aprono nel tuo browser, su {{site}}. Acquisto e pagamento avvengono sul sito del venditore.',
  'purchase.title': 'Acquisti',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'Questa azienda non ha più una pagina pubblica.',
  'refusal.PRODUCT_SHARING_OFF': 'Questa azienda non consente di condividere i suoi prodotti nelle community.',
  'sections.aria': 'Sezioni del profilo',
  'sections.products': 'Prodotti',
  'sections.showcase': 'Vetrina',
  'showcase.choose': 'Scegli un insieme',
  'showcase.chosen': 'Prodotti scelti dall’attività',
  'showcase.points': 'Scopri i prodotti con i punti numerati.',
  'showcase.setup': 'Insieme {{number}}',
  'showcase.setups': 'Insiemi',
  'showcase.spotlight': 'In primo piano',
  'verified.body': 'Corvela ha verificato l’identità di questa azienda. Questo non garantisce la qualità dei prodotti.',
  'verified.explanation':
    'La verifica riguarda l’identità dell’azienda. Controlla i dati dei prodotti e le condizioni d’acquisto sul sito del venditore.',
  'verified.how': 'Come funziona la verifica?',
  'verified.title': 'Azienda verificata',
} satisfies Translation<typeof english>;
