import type { LocalizedLegalTexts } from './localizedLegalTexts.ts';

export const legalTextsPl: LocalizedLegalTexts = {
  pledge: `## Nasza obietnica

Corvelę tworzymy razem, a każda osoba, która tu jest, obiecuje to, co poniżej.

1. **Szacunek.** Traktuję ludzi tak, jakbyśmy siedzieli naprzeciw siebie.
2. **Bezpieczeństwo.** Nikomu nie grożę, nikogo nie straszę i nie biorę na cel.
3. **Równość.** Nikogo nie wykluczam ze względu na pochodzenie, wiarę, płeć, orientację czy niepełnosprawność.
4. **Zgoda.** Kiedy ktoś mówi „nie”, przestaję.
5. **Zaufanie.** To, co mi powierzono, zostaje u mnie.
6. **Ochrona dzieci.** Nigdy nie milczę o czymś, co krzywdzi dziecko.
7. **Uczciwość.** Nie podaję się za kogoś innego i nie rozpowszechniam tego, o czym wiem, że jest fałszem.
8. **Uznanie.** Podaję nazwiska osób, których pracą się dzielę.
9. **Miejsce dla innych.** Nie zagłuszam rozmowy i daję innym dojść do głosu.
10. **Odpowiedzialność.** Kiedy coś zrobię źle, przyznaję to i naprawiam.
11. **Solidarność.** Widzę, kto potrzebuje pomocy, i zgłaszam to, kiedy trzeba.`,

  guidelines: `## Zero tolerancji

Te zakazy obowiązują wszędzie: w profilach, wiadomościach, pokojach głosowych, transmisjach i nazwach społeczności.

| Nr | Zakazane | Co obejmuje |
|---|---|---|
| 1 | Krzywdzenie dzieci | Wszelkie treści seksualne, nagabywanie i zachęcanie |
| 2 | Groźby przemocy | Groźby wobec osób lub grup i wezwania do przemocy |
| 3 | Mowa nienawiści | Odczłowieczanie lub wykluczanie ludzi za to, kim są |
| 4 | Intymne treści bez zgody | Prawdziwe lub wygenerowane zdjęcia i nagrania |
| 5 | Terroryzm | Organizowanie, pochwalanie lub finansowanie |
| 6 | Handel ludźmi i wyzysk | Pośredniczenie, ogłaszanie lub zmuszanie |

**Kary** przychodzą bez ostrzeżenia:
- treść zostaje usunięta
- konto zostaje zamknięte
- nowe konta tej samej osoby są blokowane
- w razie potrzeby dowiadują się o tym organy państwa

**Środki** stoją po stronie osób pokrzywdzonych:
- ich zgłoszenia są sprawdzane najpierw
- kto zgłasza, pozostaje anonimowy
- dowody są przechowywane tylko tak długo, jak trzeba
- pokazujemy miejsca, w których można znaleźć pomoc

## Moderacja z pomocą AI

**Zasada:** O kontach ludzi decydują ludzie. Automaty tylko podpowiadają, na co spojrzeć najpierw.

**Tryb próbny:** Automatyczne sprawdzanie służy na razie wyłącznie pomiarom; samo niczego nie usuwa i nikogo nie karze.

**Podstawa prawna:** Sprawdzanie opiera się na prawnie uzasadnionym interesie, jakim jest bezpieczeństwo ludzi. Możesz sprzeciwić się wynikowi, który opiera się wyłącznie na automatycznej analizie.`,

  privacy: `## Automatyczne sprawdzanie treści

Zdjęcia i linki dodawane w miejscach publicznych mogą być sprawdzane pod kątem zgodności ze znanymi szkodliwymi treściami. Tekst prywatnych wiadomości nie jest sprawdzany.

Dostawca sprawdzania **nigdy nie otrzymuje** twojego imienia, adresu e-mail, rozmów ani listy znajomych.

Jeśli nic się nie zgadza, żaden wynik nie jest przechowywany. Jeśli się zgadza, dowód jest przechowywany do końca sprawdzania i ewentualnego odwołania, najwyżej 180 dni, chyba że prawo wymaga dłużej.`,
};
