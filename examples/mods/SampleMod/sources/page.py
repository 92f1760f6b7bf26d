"""The sample's pages for the manual:  python3 page.py [SEED]

The seed is that of the manual's edition, in the game's content/Manual/ManualMetaData.json.
"""
import subprocess
import sys
from pathlib import Path

SEED = int(sys.argv[1]) if len(sys.argv) > 1 else 1
STYLE = """<meta charset="utf-8"><style>
@page { size: A4; margin: 20mm } body { font: 13pt/1.4 "DejaVu Sans" }
h1 { margin: 0; font-size: 30pt } .quip { margin: 0 0 8mm; padding-bottom: 4mm; border-bottom: 1mm solid; color: #555 }
table { width: 100%; margin-top: 8mm; border-collapse: collapse; table-layout: fixed }
th, td { padding: 3mm; border: .3mm solid; text-align: center } th { background: #eee } td { font-size: 26pt }
</style>"""


def tables(seed):
    """As Compass::MakeRules, with the numbers of std::minstd_rand."""
    number = seed % 2147483647 or 1
    for _ in ("low tide", "high tide"):
        keys = list("●▲■★")
        for last in (3, 2, 1):
            number = number * 48271 % 2147483647
            other = number % (last + 1)
            keys[last], keys[other] = keys[other], keys[last]
        yield keys


def typeset(name, text):
    path = Path(__file__).resolve().parent.parent / "Manual" / name
    path.parent.mkdir(parents=True, exist_ok=True)
    subprocess.run(["weasyprint", "-", path], input=(STYLE + text).encode(), check=True)


rows = "".join(f"<tr><th>{way}<td>{high}<td>{low}"
               for way, low, high in zip(("North", "East", "South", "West"), *tables(SEED)))
typeset("Modules/Compass.pdf", f"""<h1>Compass</h1><p class="quip">It always points somewhere. That is all that can be
said for it.
<p><b>Ask:</b> where does the red end of the needle point? Is there a brass plate marked TIDE on the sides of the case,
and does any such plate say HIGH?
<p><b>Do:</b> press the key from the table. The needle then swings on. Three right keys solve the module; a wrong one is
a strike.
<table><tr><th>The needle points<th>A plate says HIGH<th>Otherwise{rows}</table>""")
typeset("NeedyModules/BilgePump.pdf", """<h1>Bilge Pump</h1><p class="quip">The sea would like to come in.
<p>While the countdown runs, water rises in the glass. Press PUMP until the glass is empty and the countdown goes dark.
<p>If the countdown runs out, it is a strike. The leak always comes back.""")
