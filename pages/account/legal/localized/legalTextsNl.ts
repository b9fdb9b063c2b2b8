import type { LocalizedLegalTexts } from './localizedLegalTexts.ts';

export const legalTextsNl: LocalizedLegalTexts = {
  pledge: `## Onze belofte

Corvela maken we samen, en iedereen die hier is belooft het volgende.

1. **Respect.** Ik ga met mensen om alsof we tegenover elkaar zitten.
2. **Veiligheid.** Ik bedreig niemand, maak niemand bang en heb het op niemand gemunt.
3. **Gelijkheid.** Ik sluit niemand uit om afkomst, geloof, gender, geaardheid of beperking.
4. **Toestemming.** Als iemand nee zegt, stop ik.
5. **Vertrouwen.** Wat mensen mij toevertrouwen, blijft bij mij.
6. **Bescherming van kinderen.** Ik zwijg nooit over iets wat een kind schaadt.
7. **Eerlijkheid.** Ik doe me niet voor als iemand anders en verspreid niets waarvan ik weet dat het niet klopt.
8. **Erkenning.** Ik noem de mensen van wie ik het werk deel.
9. **Ruimte voor anderen.** Ik overstem geen gesprek en laat anderen aan het woord.
10. **Verantwoordelijkheid.** Als ik iets fout doe, zeg ik dat en maak ik het goed.
11. **Solidariteit.** Ik zie wie hulp nodig heeft, en meld het als dat nodig is.`,

  guidelines: `## Nultolerantie

Deze verboden gelden overal: in profielen, berichten, spraakkamers, streams en de namen van community’s.

| Nr. | Verboden | Wat eronder valt |
|---|---|---|
| 1 | Kindermisbruik | Elke seksuele inhoud, toenadering of aanmoediging |
| 2 | Dreigen met geweld | Bedreigingen van mensen of groepen en oproepen tot geweld |
| 3 | Haatzaaien | Mensen ontmenselijken of uitsluiten om wie ze zijn |
| 4 | Intieme beelden zonder toestemming | Echte of gemaakte beelden en opnamen |
| 5 | Terrorisme | Organiseren, verheerlijken of betalen |
| 6 | Mensenhandel en uitbuiting | Regelen, aanbieden of afdwingen |

**Sancties** volgen zonder waarschuwing:
- de inhoud wordt verwijderd
- het account wordt gesloten
- nieuwe accounts van dezelfde persoon worden geblokkeerd
- de autoriteiten worden ingelicht als dat nodig is

**Maatregelen** staan aan de kant van wie is geschaad:
- hun meldingen worden het eerst bekeken
- wie meldt, wordt niet genoemd
- bewijs wordt alleen bewaard zolang het nodig is
- we laten zien waar hulp te vinden is

## Moderatie met hulp van AI

**Uitgangspunt:** Over accounts van mensen beslissen mensen. Automatische systemen stellen alleen voor wat het eerst bekeken moet worden.

**Proefstand:** De automatische controle draait nu alleen om te meten; uit zichzelf verwijdert ze niets en straft ze niemand.

**Rechtsgrond:** De controle steunt op het gerechtvaardigd belang bij de veiligheid van mensen. Je kunt bezwaar maken tegen een uitkomst die alleen op automatische analyse berust.`,

  privacy: `## Automatische controle van inhoud

Afbeeldingen en links die op openbare plekken worden geplaatst, kunnen worden vergeleken met bekende schadelijke inhoud. De tekst van privéberichten wordt niet gecontroleerd.

Wie de controle levert, **krijgt nooit** je naam, je e-mailadres, je gesprekken of je vriendenlijst.

Zonder overeenkomst wordt geen uitkomst bewaard. Is er wel een, dan blijft het bewijs bewaard tot de beoordeling en een eventueel bezwaar voorbij zijn, hoogstens 180 dagen, tenzij de wet langer eist.`,
};
