import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'Dit account is al gekoppeld aan een Corvela-account.',
  'linking.AUTH_LINKING_DISABLED': 'Accounts koppelen is uitgeschakeld. Probeer het later opnieuw.',
  'linking.AUTH_NETWORK_ERROR': 'Controleer je verbinding en probeer het opnieuw.',
  'linking.AUTH_RATE_LIMITED': 'Te veel pogingen. Wacht even en probeer het opnieuw.',
  'linking.AUTH_SESSION_FAILED': 'Je sessie is verlopen. Log opnieuw in.',
  'linking.connecting': 'Rond het koppelen af in je browser.',
  'linking.disconnected': 'Het account is ontkoppeld.',
  'linking.failure': 'Het koppelen kon niet worden gestart. Probeer het opnieuw.',
  'linking.unavailable': 'Momenteel niet beschikbaar',
  'phone.recommended': 'Aanbevolen voor de veiligheid van je account. Deze stap is optioneel.',
  'phone.recommendedLater':
    'Aanbevolen voor de veiligheid van je account. Je kunt deze stap overslaan en later in de instellingen terugvinden.',
  'phone.title': 'Telefoonverificatie',
  'phone.unavailable': 'Telefoonverificatie is nu niet beschikbaar.',
  'quickLock.body': 'Je blijft ingelogd. Je berichten zijn verborgen tot je ontgrendelt.',
  'quickLock.eyebrow': 'Snelle vergrendeling',
  'quickLock.noPassword': 'Geen wachtwoord? Log uit en daarna weer in, zoals je gewend bent.',
  'quickLock.password': 'Wachtwoord van je account',
  'quickLock.title': 'Corvela is vergrendeld',
  'quickLock.unlock': 'Ontgrendelen',
  'quickLock.wrongPassword': 'Dit wachtwoord klopt niet.',
  'refusal.EXPORT_EXPIRED': 'Deze kopie is niet meer geldig. Vraag een nieuwe aan.',
  'refusal.EXPORT_FAILED': 'Corvela kon de kopie van je gegevens niet maken.',
  'refusal.OWNED_COMMUNITIES': 'Draag eerst de community’s over die van jou zijn.',
  'sessions.confirmOthers': 'Overal elders uitloggen?',
  'sessions.current': 'Deze sessie',
  'sessions.desktop': 'Desktopapp',
  'sessions.empty': 'Er zijn geen open sessies.',
  'sessions.end': 'Uitloggen',
  'sessions.ended': 'De sessie is beëindigd.',
  'sessions.endedLater':
    'Je bent overal elders uitgelogd. Waar Corvela nog openstaat, kan het even duren voordat dat te zien is.',
  'sessions.endFailed': 'De sessie kon niet worden gesloten. Vernieuw de lijst en probeer het opnieuw.',
  'sessions.endOthers': 'Overal elders uitloggen',
  'sessions.intro': 'Bekijk op welke apparaten je bent ingelogd.',
  'sessions.lastUsed': 'Laatst gebruikt',
  'sessions.loadFailed': 'De sessies konden niet worden geladen. Probeer het opnieuw.',
  'sessions.loading': 'Sessies laden…',
  'sessions.password': 'Huidig wachtwoord',
  'sessions.passwordIntro': 'Voer je wachtwoord opnieuw in om door te gaan met deze beveiligingsgevoelige actie.',
  'sessions.passwordUnavailable': 'Controleren lukt nu even niet. Probeer het zo opnieuw.',
  'sessions.retry': 'Opnieuw proberen',
  'sessions.signedOut': 'Log in om je sessies te zien.',
  'sessions.title': 'Open sessies',
  'sessions.unknownBrowser': 'Onbekende browser',
  'sessions.unknownDevice': 'Onbekend apparaat',
  'sessions.web': 'Web',
  'sessions.wrongPassword': 'Het wachtwoord klopt niet. Je kunt het opnieuw proberen.',
  'support.account.body':
    'Weet je je wachtwoord niet meer? Kies een nieuw met ‘{{link}}’ op het inlogscherm. Komt de link niet binnen een paar minuten, kijk dan bij je spam.\nIs de bevestigingsmail niet aangekomen, dan kun je op het registratiescherm een nieuwe aanvragen. Alleen de laatste link werkt.\nKun je niet meer bij je authenticator-app, schrijf ons dan vanaf het e-mailadres van je account. Stuur nooit je codes mee.',
  'support.account.title': 'Account en inloggen',
  'support.age-policy.body':
    'De minimumleeftijd hangt af van je land. In Turkije kunnen alleen volwassenen zich registreren.\nOfficiële leeftijdscontrole is er nog niet. Stuur geen identiteitsbewijs naar iemand die zegt namens ons te schrijven.\nBen je vanwege je leeftijd ten onrechte geblokkeerd, dan kun je om een herziening vragen.',
  'support.age-policy.title': 'Leeftijdsgrens',
  'support.closeAria': 'Informatie over hulp sluiten',
  'support.contact': 'Mail ons',
  'support.content-appeals.body':
    'Kun je de app niet gebruiken, meld schadelijke inhoud dan per e-mail, met de link en een korte beschrijving.\nBen je het niet eens met een besluit over jou, schrijf dan van welke datum het is en waarom het volgens jou niet klopt. Iemand die het eerste besluit niet heeft genomen, kijkt ernaar.\nGaat het om auteursrecht, merken of persoonlijkheidsrechten, voeg dan toe waaruit blijkt dat het recht van jou is.',
  'support.content-appeals.title': 'Melden, bezwaar en rechten',
  'support.contentAria': 'Informatie over hulp',
  'support.email-preferences.body':
    'Afmelden voor de nieuwsbrief kan met de link onder elke e-mail of in de instellingen.\nE-mails over beveiliging en je account blijven komen zolang het account bestaat.',
  'support.email-preferences.title': 'Nieuwsbrief en e-mailvoorkeuren',
  'support.howTo':
    'Zet ‘Corvela’ en het soort verzoek in het onderwerp. Vertel kort wat er is gebeurd, op welk apparaat en ongeveer hoe laat. Gaat het om een account, schrijf dan vanaf het e-mailadres van dat account.',
  'support.intro': 'Je hoeft niet in te loggen om hulp te krijgen, naar je gegevens te vragen of iets te melden.',
  'support.privacy.body':
    'Stuur verzoeken over je gegevens volgens de KVKK naar {{email}}. We antwoorden binnen 30 dagen.\nBen je ingelogd, dan kun je je account verwijderen in de instellingen. Lukt inloggen niet, schrijf ons dan vanaf het e-mailadres van het account.',
  'support.privacy.title': 'Persoonsgegevens en je account verwijderen',
  'support.security.body':
    'Denk je dat iemand anders in je account is geweest? Wijzig meteen je wachtwoord, sluit de andere sessies in de instellingen en laat het ons weten.\nHeb je een lek gevonden, stuur de details dan alleen naar {{email}} en deel ze met niemand tot we het hebben gedicht.',
  'support.security.title': 'Accountbeveiliging en lekken melden',
  'support.social-sign-in.body':
    'Deze knoppen openen de inlogpagina in je browser. Als je klaar bent, vraagt de browser of hij terug mag naar Corvela. Sta dat toe en je bent ingelogd.\nHoort het account al bij een ander Corvela-account, log dan eerst daarmee in en beheer gekoppelde accounts in de instellingen.',
  'support.social-sign-in.title': 'Inloggen met Steam, Google en Apple',
  'support.support-scope.body':
    'We helpen bij accounts, betalingen, beveiliging en problemen met de app. Vragen over de regels van een community stel je aan de beheerders, al het andere mail je naar {{email}}.\nCorvela is geen hulpdienst. Is iemand in gevaar, bel dan 112 of het lokale alarmnummer.',
  'support.support-scope.title': 'Waar we bij helpen',
  'support.title': 'Corvela-helpcentrum',
  'support.warning':
    'Door dit venster te openen verstuur je niets. Stuur nooit een wachtwoord, eenmalige code, herstelsleutel, betaalgegevens of identiteitsbewijzen die niemand nodig heeft.',
  'support.website': 'Website van het bedrijf: {{website}}',
} satisfies Translation<typeof english>;
