/*
 * Keeps cut-in timelines as XML text and offers them parsed, by key, to CutInUI::play. The frames
 * of a layer form a chain: from the second entry on, the card in front has each fromFrame equal to
 * the one before plus its duration, as in 3 + 3 = 6, 6 + 14 = 20 and 20 + 2 = 22. Whoever changes
 * a duration there has to move the later frames along. The streaks leave a frame between two
 * moves, since 3 + 5 is 8 and the next begins at 9. The front card lasts longest, with 24 + 6 =
 * 30.
 */
#include "features/battle/SkillCutInConst.h"

namespace {

// Three streaks, a star, a faint copy of the card that drifts away, and the card: in from the right, out to the left.
constexpr char cutinOne[] = R"(<timeline><mc loop="1" scaleX="1" scaleY="1">
    <layout type="image" res="huiguang">
        <frame fromFrame="1" duration="1"><transform x="480" y="764" scaleX="2" scaleY="2" alpha="0" rotation="-45"/></frame>
        <frame fromFrame="1" duration="2"><transform x="480" y="764" alpha="1"/></frame>
        <frame fromFrame="3" duration="5"><transform x="-457" y="-163" scaleX="2" scaleY="7.8"/></frame>
        <frame fromFrame="9" duration="5"><transform x="-136" y="146" scaleX="2" scaleY="3.9" alpha="0"/></frame>
    </layout>
    <layout type="image" res="huiguang">
        <frame fromFrame="1" duration="1"><transform x="404" y="901" scaleX="2" scaleY="2" alpha="0" rotation="-45"/></frame>
        <frame fromFrame="1" duration="2"><transform x="404" y="901" alpha="1"/></frame>
        <frame fromFrame="3" duration="5"><transform x="-559" y="-62" scaleX="2" scaleY="7.8"/></frame>
        <frame fromFrame="9" duration="5"><transform x="-168" y="332" scaleX="2" scaleY="3.9" alpha="0"/></frame>
    </layout>
    <layout type="image" res="huiguang">
        <frame fromFrame="1" duration="1"><transform x="262" y="984" scaleX="2" scaleY="2" alpha="0" rotation="-45"/></frame>
        <frame fromFrame="1" duration="2"><transform x="262" y="984" scaleX="2" scaleY="2" alpha="1"/></frame>
        <frame fromFrame="3" duration="5"><transform x="-813" y="-113" scaleX="2" scaleY="7.8"/></frame>
        <frame fromFrame="9" duration="5"><transform x="-450" y="248" scaleX="2" scaleY="3.9" alpha="0"/></frame>
    </layout>
    <layout type="image" res="star">
        <frame fromFrame="1" duration="1"><transform x="254" y="271" scaleX="1.75" scaleY="1.75" alpha="0" rotation="0"/></frame>
        <frame fromFrame="1" duration="7"><transform x="254" y="271" scaleX="1.75" scaleY="1.75" alpha="0" rotation="0"/></frame>
        <frame fromFrame="8" duration="1"><transform x="254" y="271" alpha="0.4"/></frame>
        <frame fromFrame="9" duration="6"><transform x="78" y="66" scaleX="4.43" scaleY="4.43" alpha="1" rotation="0"/></frame>
        <frame fromFrame="15" duration="5"><transform x="33" y="14" scaleX="5.11" scaleY="5.11" alpha="0" rotation="0"/></frame>
    </layout>
    <layout type="card" res="A0003">
        <frame fromFrame="1" duration="1"><transform x="80" y="-70" scaleX="2" scaleY="2" alpha="0" rotation="0"/></frame>
        <frame fromFrame="1" duration="5"><transform x="80" y="-70" scaleX="2" scaleY="2" alpha="0" rotation="0"/></frame>
        <frame fromFrame="6" duration="2"><transform x="0" y="-90" alpha="0.8"/></frame>
        <frame fromFrame="8" duration="8"><transform x="-40" y="-150" alpha="0"/></frame>
    </layout>
    <layout type="card" res="A0003">
        <frame fromFrame="1" duration="1"><transform x="480" y="-50" scaleX="2" scaleY="2" alpha="0.5" rotation="0"/></frame>
        <frame fromFrame="1" duration="2"><transform x="240" y="-50" alpha="0.7"/></frame>
        <frame fromFrame="3" duration="3"><transform x="100" y="-50" alpha="1"/></frame>
        <frame fromFrame="6" duration="14"><transform x="100" y="-50" alpha="1"/></frame>
        <frame fromFrame="20" duration="2"><transform x="140" y="-50" alpha="1"/></frame>
        <frame fromFrame="22" duration="2"><transform x="100" y="-50" alpha="1"/></frame>
        <frame fromFrame="24" duration="6"><transform x="-500" y="-50" alpha="0"/></frame>
    </layout>
</mc></timeline>)";

}  // namespace

// The map lives until the program ends, so the reference stays valid between cut-ins. A key that
// is not in it is left to the caller: play looks it up with find and adds no clips when there is
// none, though the window is already dark and the sound has been started.
const std::map<std::string, Xml>& SkillCutInConst::cutinDict()
{
    // Parsed on the first call and only then, so the program's start does not pay for it and
    // nothing depends on the order in which source files set up their globals. A further cut-in
    // needs its text above and a pair here. Its key must equal the string that play is given,
    // letter for letter, and must differ from the others, as the map holds one timeline for a key.
    static const std::map<std::string, Xml> timelines{{"cutin_1", Xml::parse(cutinOne)}};
    return timelines;
}
