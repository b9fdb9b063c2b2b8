import type { Translation } from '../../catalogues/catalogue.ts';
import type { legal as english } from '../en/legal.ts';

export const legal = {
  'age.checking': 'Leeftijd controleren…',
  'age.failed': 'De controle is niet gelukt. Je hebt nog geen toegang, maar je kunt het opnieuw proberen.',
  'age.featureRequired':
    'Voor deze functie is een leeftijdscontrole nodig. Gebruik in Türkiye een leeftijdsbewijs van e-Devlet.',
  'age.minimum':
    'Wie jonger is dan 15 kan geen account activeren en de dienst niet gebruiken. Zelf een leeftijd opgeven of de voorwaarden accepteren geldt niet als bewijs. Voor 15 tot en met 17 jaar blijft de toegang dicht tot de vereiste bescherming en een erkende verificatie klaar zijn.',
  'age.openFailed': 'Het officiële verificatievenster ging niet open. Sta pop-ups toe en probeer het opnieuw.',
  'age.pending':
    'De officiële verificatie staat open in een ander venster. Vernieuw de status zodra de server de uitslag heeft. Alleen het venster openen telt niet als verificatie.',
  'age.refresh': 'Status vernieuwen',
  'age.regionPolicyUnavailable':
    'Voor deze regio geldt nog geen toegangsbeleid. Neem contact op met support. Een ander land in je profiel kiezen geeft geen toegang.',
  'age.regionReviewRequired':
    'De server heeft de regio van je account nog niet beoordeeld. Dit zegt niets over je leeftijd. Vraag support om een beoordeling van je regio.',
  'age.required': 'Verifieer eerst via het officiële kanaal dat je oud genoeg bent.',
  'age.restricted':
    'Je hebt geen toegang vanwege de leeftijdseisen. Klopt dat volgens jou niet, dan kun je gratis om een beoordeling door een mens vragen, in het Turks.',
  'age.signIn': 'Log in om te zien wat voor jou geldt.',
  'age.start': 'Officiële verificatie starten',
  'age.starting': 'Starten…',
  'age.support': 'Bezwaar maken of hulp vragen',
  'age.title': 'Leeftijdseisen',
  'age.unavailable':
    'De officiële leeftijdsverificatie is nu niet beschikbaar. Dit scherm verifieert je leeftijd niet en geeft geen toegang.',
  'age.uploadFailed': 'Het token kon niet worden geverifieerd. Controleer het officiële token en probeer het opnieuw.',
  'age.uploadToken': 'Upload je leeftijdstoken van e-Devlet',
  'age.verified': 'De server heeft bevestigd dat je oud genoeg bent.',
  'terms.accept': 'Akkoord en doorgaan',
  'terms.accepting': 'Opslaan…',
  'terms.body':
    'Je eerdere akkoord geldt niet voor versie {{version}}. Lees de juridische concepten van de bèta voor je verdergaat.',
  'terms.checking': 'Controleren…',
  'terms.consent': 'Ik ga akkoord met de huidige gebruiksvoorwaarden en heb de privacyverklaring gelezen.',
  'terms.eyebrow': 'Nieuwe voorwaarden',
  'terms.first': 'Je hebt de voorwaarden nog niet geaccepteerd. Lees versie {{version}} voor je verdergaat.',
  'terms.label': 'Nieuwe voorwaarden van Corvela',
  'terms.note':
    'Deze documenten zijn concepten die juridisch worden nagekeken. De versie en de servertijd worden bewaard.',
  'terms.retry': 'Opnieuw proberen',
  'terms.signOut': 'Uitloggen',
  'terms.title': 'Lees de nieuwe voorwaarden van Corvela',
  'terms.uncheckedBody': 'Probeer het opnieuw als de verbinding terug is. Daarna ga je verder.',
  'terms.uncheckedEyebrow': 'Geen verbinding',
  'terms.uncheckedTitle': 'We konden je akkoord niet controleren',
} satisfies Translation<typeof english>;
