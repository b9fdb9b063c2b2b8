import type { Translation } from '../../../catalogues/catalogue.ts';
import type { help as english } from '../../en/late/help.ts';

export const help = {
  actions: 'Hulp krijgen',
  connected: 'Verbonden',
  'contact.answer': 'We antwoorden per e-mail.',
  'contact.copied': 'Verslag gekopieerd. Je kunt het sturen zodra je weer verbonden bent.',
  'contact.copy': 'Offline verslag kopiëren',
  'contact.description': 'Beschrijving',
  'contact.failed': 'Het verslag kon niet worden gemaakt. Probeer het opnieuw.',
  'contact.hint': 'De diagnose wordt alleen gemaakt als je die zelf exporteert.',
  'contact.received': 'We hebben je hulpvraag ontvangen.',
  'contact.required': 'Vul een onderwerp en een korte beschrijving in.',
  'contact.sending': 'Versturen…',
  'contact.subject': 'Onderwerp',
  'contact.submit': 'Veilig versturen',
  'contact.title': 'Schrijf ons',
  'diagnostics.canceled': 'Exporteren geannuleerd.',
  'diagnostics.export': 'Diagnose exporteren',
  'diagnostics.exported': 'Diagnose geëxporteerd.',
  'diagnostics.exporting': 'Exporteren…',
  'diagnostics.failed': 'De diagnose kon niet worden geëxporteerd.',
  'diagnostics.hint': 'In het JSON-bestand staan geen inloggegevens en geen privéberichten.',
  'diagnostics.title': 'Diagnose',
  'legal.acceptableUse': 'Aanvaardbaar gebruik',
  'legal.guidelines': 'Communityregels',
  'legal.privacy': 'Privacy',
  'legal.terms': 'Voorwaarden',
  'legal.title': 'Juridische documenten',
  noMatch: 'Geen hulponderwerp past bij deze zoekopdracht.',
  offline: 'Hulp zonder verbinding',
  offlineHint: 'Ook offline kun je de hulp lezen, een verslag kopiëren en de diagnose exporteren.',
  resetSearch: 'Wis de zoekopdracht om alle onderwerpen te zien.',
  search: 'Zoek in de hulp',
  'topic.communities.steps':
    'Onder ‘Ontdekken’ vind je community’s die voor iedereen openstaan. Sommige laten je meteen binnen, andere vragen eerst iets.\nHeeft iemand je uitgenodigd? Klik op de link, of kies onder ‘Community’s’ voor ‘Ik heb een uitnodiging’ en plak hem daar. Werkt hij niet meer, vraag dan een nieuwe.\nKun je lezen, maar niet schrijven? Dan kijk je alleen rond: word eerst lid. In sommige kanalen schrijven alleen de beheerders.\nIs het je eigen community? Het menu naast de naam leidt naar alles wat je kunt veranderen.',
  'topic.communities.summary': 'Vind er een, kom binnen en praat mee.',
  'topic.communities.title': 'Community’s',
  'topic.communities.words':
    'groep, server, kanaal, lid worden, uitnodigingslink, uitnodiging, verlaten, leden, rollen, moderator, ontdekken',
  'topic.direct-messages.steps':
    'Enter verstuurt je bericht, Shift + Enter begint een nieuwe regel.\nWie geen vriend van je is, krijgt je eerste bericht misschien als verzoek. Zodra het is geaccepteerd, kun je verder schrijven.\nKun je iemand niet schrijven? Misschien neemt die persoon alleen berichten van vrienden aan. Een vriendschapsverzoek kan helpen.\nValt iemand je lastig? Open het menu boven in jullie chat: daar kun je iemand dempen, blokkeren of melden. Diegene hoort daar niets van.\nWie jou mag schrijven, kies je zelf in de privacy-instellingen.',
  'topic.direct-messages.summary': 'Schrijf, en kies wie jou schrijft.',
  'topic.direct-messages.title': 'Privéberichten',
  'topic.direct-messages.words':
    'dm, chat, schrijven, versturen, verzoek, blokkeren, dempen, melden, onbekende, spam, lastigvallen, privé',
  'topic.export-diagnostics.steps':
    'Kies op deze pagina ‘Diagnose exporteren’ en waar het bestand moet komen.\nKijk er even in: het is gewone tekst. Wachtwoorden, sleutels en privéberichten staan er niet in.\nSchrijf ons eerst, en stuur het bestand als we erom vragen. Voeg nooit wachtwoorden, codes of privéberichten toe.',
  'topic.export-diagnostics.summary': 'Een bestand dat laat zien wat er misgaat.',
  'topic.export-diagnostics.title': 'Diagnose exporteren',
  'topic.export-diagnostics.words': 'logboek, log, bestand, json, opslaan, technische gegevens',
  'topic.feed.steps':
    '‘Start’ toont vermeldingen, reacties en posts uit je community’s. Onder ‘Volgend’ blijven alleen de mensen over die je volgt.\nNog niets te zien? Word lid van een community of volg iemand, dan verschijnen hier posts.\nTe veel tegelijk? ‘Filter’ toont alleen wat ongelezen, bewaard of van vandaag is.\nMet de bladwijzer bij een post bewaar je hem voor later. Je vindt hem terug onder ‘Bewaard’.\nEen post opent alleen in zijn kanaal zolang je dat kanaal mag lezen.',
  'topic.feed.summary': 'Zie wat nieuw is, bewaar wat telt.',
  'topic.feed.title': 'Feed',
  'topic.feed.words': 'start, post, vermelding, volgen, bladwijzer, bewaard, filter, leeg, nieuws',
  'topic.getting-started.steps':
    'Links staan je plekken: ‘Start’ laat zien wat er nieuw is, ‘Berichten’ is voor jou en je vrienden, en in ‘Community’s’ ontmoet je groepen.\nZoek je iemand? Open ‘Vrienden’ en typ de naam.\nDe zoekbalk bovenin vindt mensen, community’s, kanalen en hulp, waar je ook bent.\nJe naam, je wachtwoord, de taal en de weergave staan in de instellingen. Het tandwiel linksonder opent ze.',
  'topic.getting-started.summary': 'Vind je weg, en je vrienden.',
  'topic.getting-started.title': 'Aan de slag',
  'topic.getting-started.words':
    'beginnen, nieuw hier, vrienden vinden, account, profiel, wachtwoord, e-mail, taal, instellingen, donkere modus',
  'topic.install-update.steps':
    'Open de update-instellingen. Ze tonen je versie en zoeken naar een nieuwere.\nIs die er, download hem daar en herstart om te installeren. Wat je hebt geschreven en nog niet verstuurd, blijft staan.\nKan Corvela zichzelf niet bijwerken? Haal de nieuwste versie van {{website}} en installeer die over de oude heen.\nVraagt Windows of je het bestand vertrouwt? Ga alleen akkoord als het van {{website}} komt.',
  'topic.install-update.summary': 'Zo krijg je veilig de nieuwste versie.',
  'topic.install-update.title': 'Installeren en bijwerken',
  'topic.install-update.words':
    'update, upgrade, nieuwe versie, downloaden, installatieprogramma, windows, opnieuw installeren',
  'topic.report-problem.steps':
    'Schrijf wat je deed, wat je verwachtte en wat er in plaats daarvan gebeurde. Laat wachtwoorden en privéberichten weg.\nZolang je verbonden bent, bereikt je hulpvraag ons meteen. Deze pagina zegt of hij is aangekomen, en we antwoorden per e-mail.\nGeen verbinding? Kopieer je verslag. Niemand heeft het tot je het verstuurt.\nLukt versturen niet? Schrijf naar {{email}}. Lees de diagnose door voordat je die meestuurt.',
  'topic.report-problem.summary': 'Vertel wat er gebeurde, dan helpen we.',
  'topic.report-problem.title': 'Probleem melden',
  'topic.report-problem.words': 'hulp, contact, fout, bug, feedback, klacht, e-mail, jullie schrijven, mens',
  'topic.troubleshooting.steps':
    'Geen verbinding? Dat staat dan boven in het venster. Je berichten wachten en gaan vanzelf weg.\nHapert er iets? Sluit Corvela af en start opnieuw. Verdwijnt bij sluiten alleen het venster, sluit dan af via het pictogram bij de klok.\nGeen meldingen? Kijk of ‘Niet storen’ uitstaat en of je systeem meldingen van Corvela toelaat.\nNog steeds niet beter? Herstart in veilige modus vanuit de geavanceerde instellingen. Corvela draait dan alleen met het hoognodige.\nHelpt niets, schrijf ons dan wat je deed en wat je zag.',
  'topic.troubleshooting.summary': 'Als iets hapert of niet aankomt.',
  'topic.troubleshooting.title': 'Problemen oplossen',
  'topic.troubleshooting.words':
    'crash, vastgelopen, traag, kapot, offline, geen verbinding, internet, geen meldingen, laadt niet, herstarten, veilige modus',
  'topic.voice-screen-share.steps':
    'Hoort niemand je? Kijk in de kamer naar je microfoon: met een streep erdoor staat hij uit.\nStaat hij aan en hoort nog steeds niemand je? Test hem in de spraakinstellingen. Beweegt de balk niet, kies dan een andere microfoon of sta hem voor Corvela toe in de instellingen van je systeem.\nHoor jij niemand? Kijk of er in de kamer geen streep door de koptelefoon staat, en speel het testgeluid af in de spraakinstellingen.\nWil je je scherm laten zien, ga dan eerst de kamer in. Deel liever één venster dan het hele scherm, zodat niemand je berichten of wachtwoorden ziet.\nJe deelt tot je stopt of weggaat. Anderen kunnen opnemen wat ze zien en horen.',
  'topic.voice-screen-share.summary': 'Niemand hoort je, of jij hoort niemand.',
  'topic.voice-screen-share.title': 'Spraak en scherm delen',
  'topic.voice-screen-share.words':
    'microfoon, headset, koptelefoon, luidspreker, geluid, audio, camera, gesprek, echo, stil, ze horen me niet, zwart scherm',
  topics: 'Hulponderwerpen',
} satisfies Translation<typeof english>;
