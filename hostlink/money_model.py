#!/usr/bin/env python3
"""Does the host always end up agreeing with what the POS was told?

An exhaustive search over the order of writes and messages in settlement.cpp. It is the judge of that order: a step is
changed here first, and only then there. Standard library only.

  python3 money_model.py          all scenarios, then the sabotaged versions (each must FAIL)
  python3 money_model.py -v       the same, with the shortest trace of every violation

What is modelled: one POS, or two with an answer directory each (one reads the answer at once, late or never; CNF, NCN,
nothing, a change of mind, the same word twice, the opposite word; asks again without having read), the client as single
disk and network steps, its four kinds of durable file, and the host. A process kill may come between any two steps:
what was written stays visible. A power cut may come there too: every file then falls back, each on its own, to any
content it had since it was last synced. The POS keeps its memory (it may be another machine). Any message may
be lost, its reply may be lost, or it may reach the host long after the client has given up. The disk may refuse a
step on the way to an approved answer, a decision or the return of an unread answer: what was refused may be visible
all the same.

What the host is owed is also sent before a sale, which does not wait for the reply: that comes during it or later. The
shop may name another host between two sales. Then that one's word on a sale of the first does not count. What is given
up after a month, or for want of room, is left out.

Once in a run a technician may do something to the program's folder: start it with another key, set up a new one in its
place, or put back an older copy. He copies or leaves it when nothing is owed to the host, and copies it when the POS has
had its say. Of a sale that the folder in place never made, nothing is asked but that the POS hears no "done".

What must hold whenever everything is at rest: a transaction whose CNF was acknowledged is confirmed; one whose
NCN was acknowledged is undone; one that the POS has read as approved, or whose answer still lies there for it, is
approved; after a power cut it stays approved, since the POS may have read it; any other is undone or unknown to
the host. At no time does the host get an undo for a confirmed transaction, or a confirmation for one that it does
not hold. And rest can be reached again from every state without a further fault.

Bounds: one or two sales, at most two kills, two power cuts, two network faults and two refusals of the disk in one
run, a ring of one to three slots. The POS takes an answer in one step, by deleting it. Of two POS only one has a
request lying there at a time. It says its word on a sale of another folder before this one has filled its ring again.
"""
import sys, time
from collections import deque
from itertools import product

# state: client step, undo journal, ring, decision journals, answer directories of the first and the second POS
#        (temporary, final), request file, POS (phase, word) per request, host state per transaction, late messages,
#        faults left, published, boot, what became of the program's folder, the reference of each request, and what the
#        reply to a confirmation or undo settles that nobody waits for
CLIENT, UNDO, RING, DECISIONS, ANSWERS, ANSWERS_2, REQUEST, POS, BOOKS, LATE, LEFT, PUBLISHED, BOOT, FOLDER, NAMES, UNDER_WAY = range(16)
WAIT, TOLD, REFUSED, GONE = 1, 2, 3, 4                     # POS phase of a request
CNF, NCN, CNF_OK, NCN_OK, NOTHING, DENIED = 1, 2, 3, 4, 5, 6   # POS word on a request
HOST = ('unknown', 'approved and open', 'confirmed', 'undone')

class Violation(Exception): pass

def put(s, *kv):
    s = list(s)
    for i in range(0, len(kv), 2): s[kv[i]] = kv[i + 1]
    return tuple(s)

def at(t, i, v): return t[:i] + (v,) + t[i + 1:]
def write(f, v): return f if v == f[0] else (v, tuple(sorted(set(f[1]) | {f[0]}, key=repr)))   # visible, not durable
def sync(f): return (f[0], ())

FORGETFUL = BOOKS_ADVICE = False                           # a sabotaged host
OLD_COPY = False                                           # it may owe what was settled since: the host refuses that
NUMBERS_MEET = False                                       # of such a copy, with those that were used since
ANY_HOST = False                                           # settles what one that is silent is owed

def host(h, m):
    """Effect of one message. An undo is remembered even for a transaction the host has never seen."""
    kind, r, k = m
    x = h[r][k]
    if OLD_COPY and (kind, x) in (('undo', 2), ('confirm', 0), ('confirm', 3)): return h, True
    if kind == 'sale': y, ok = (x or 1, True) if x < 3 else (x, False)   # a number that comes again gets the same reply
    elif kind == 'undo':
        if x == 2: raise Violation('the host gets an undo for the confirmed transaction %d.%d' % (r, k))
        y, ok = 0 if FORGETFUL and x == 0 else 3, True
    elif kind == 'advice': y, ok = 2 if BOOKS_ADVICE else x, True   # of a sale that the chip refused: noted, never booked
    else:
        if x in (0, 3): raise Violation('the host gets a confirmation for transaction %d.%d, which is %s' % (r, k, HOST[x]))
        y, ok = 2, True
    return at(h, r, at(h[r], k, y)), ok

def numbered(s, m):
    """The host knows a transaction by its number."""
    kind, r, k = m
    if NUMBERS_MEET and len(s[FOLDER]) == 2:
        first, end = s[FOLDER]; old = first + r - end
        if first <= old < end and s[BOOKS][old][k]: r = old
    return kind, r, k

def exchange(s, m):
    """Every fate of one message: (text, state, reply); reply None = the client hears nothing."""
    m = numbered(s, m); h, ok = host(s[BOOKS], m)
    if m[0] in ('undo', 'confirm'): s = put(s, UNDER_WAY, None)    # there is one line for them
    yield '', put(s, BOOKS, h), ok
    if m[0] == 'sale': yield ', refused', s, False
    kill, power, net, disk = s[LEFT]
    if net:
        b = (kill, power, net - 1, disk)
        yield ', reply lost', put(s, BOOKS, h, LEFT, b), None
        yield ', message lost', put(s, LEFT, b), None      # or another host was asked, which does not count
        if ANY_HOST and m[0] in ('undo', 'confirm'): yield ', taken by another host', put(s, LEFT, b), True
        yield ', message delayed', put(s, LEFT, b, LATE, s[LATE] | {m}), None

def slot(s):                                               # free first, then settled; never one with a decision journal
    for want in (None, 'confirmed', 'undone'):
        for i, x in enumerate(s[RING][0]):
            if s[DECISIONS][0][i] is None and (x and x[1]) == want: return i
    return -1

def find(s, r, states, tx=None):
    return next((i for i, x in enumerate(s[RING][0]) if x and x[0] == r and x[1] in states and tx in (None, x[2][0])), -1)

def answers(r, c): return ANSWERS_2 if r in c['second'] else ANSWERS    # of the POS that has made request r
def counter(s, c): return 1 + max((x[4] for x in s[RING][0] if x), default=-1) if c['folder'] else 0   # of the next record
def has_left(s, c, r):                                     # what is not in the ring: a later record has taken its place
    if not c['folder']: return True
    (i, n), bad = s[NAMES][r], c['sabotage']; x = s[RING][0][i]; full = counter(s, c) > len(s[RING][0])
    return 'any unknown word counts as confirmed' in bad or full and ('a ring that was full vouches for every word' in bad or x is not None and x[4] > n)
def ring(s, i, x): return write(s[RING], at(s[RING][0], i, x))
def decide(s, i, x): return write(s[DECISIONS], at(s[DECISIONS][0], i, x))

def begun(s, r):
    """Before a sale the host hears what it is owed. Where that takes too long, the sale goes on, and the reply comes later."""
    owed = [(('undo',) + s[UNDO][0], ('clear',))] if s[UNDO][0] else []
    for i, (x, f) in enumerate(zip(s[RING][0], s[DECISIONS][0])):
        if f: owed.append(((('confirm', 'undo')[f[0] - 1],) + f[1][0], ('deliver', i, 1)))
        elif x and x[1] == 'kept' and x[0] != r: owed.append((('undo',) + x[2][0], ('drop', i, 1)))
    for m, settles in owed: yield '%s of %d.%d sent, the reply is slow' % m, put(s, BOOKS, host(s[BOOKS], m)[0], UNDER_WAY, settles)

def refused(s, file, new, *then):
    """The disk refuses to make `new` durable: the file shows the old content or the new one."""
    kill, power, net, disk = s[LEFT]
    if disk:
        b = (kill, power, net, disk - 1)
        yield 'THE DISK REFUSES', put(s, LEFT, b, CLIENT, then)
        if new != s[file]: yield 'THE DISK REFUSES, the change is visible', put(s, LEFT, b, file, new, CLIENT, then)

def client(s, c):
    pc, *a = s[CLIENT]
    bad = c['sabotage']
    go = lambda *n: (CLIENT, n)
    if s[UNDER_WAY] and pc in ('idle', 'answer'):          # also while a POS decides in the middle of a request
        yield 'the slow reply comes', put(s, UNDER_WAY, None, *go(*s[UNDER_WAY], s[CLIENT]))
    if pc == 'idle':
        q = s[REQUEST]
        if q: yield 'client takes %s %d' % (q[0], q[1]), put(s, REQUEST, None, UNDER_WAY, None, *go(*q))
        if s[UNDO][0]: yield 'client replays the undo journal', put(s, *go('undo', ('idle',)))
        for i, x in enumerate(s[RING][0]):
            if s[DECISIONS][0][i]: yield 'client replays decision journal %d' % i, put(s, *go('deliver', i, 0, ('idle',)))
            elif x and x[1] == 'kept': yield 'client undoes record %d' % i, put(s, *go('drop', i, 0, ('idle',)))

    # ---- a request for a sale of one or more host transactions
    elif pc == 'sale':
        r, k = (a + [0])[:2]; d = answers(r, c); tmp, final = s[d][0]
        if k == 0 and final:                               # the POS asks anew: it never took the answer that lies there
            i = find(s, final[0], ('told',)) if final[1] == 'approved' else -1
            if i >= 0 and s[DECISIONS][0][i] is None and (s[RING][0][i][3] == s[BOOT] or 'answer taken back after a power cut' in bad): yield 'unread answer renamed away', put(s, d, write(s[d], (final, None)), *go('back', i, ('sale', r, 0)))
            else: yield 'old answer deleted', put(s, d, write(s[d], (tmp, None)), *go('sale', r, 0))
            return
        if c['slow'] and not s[UNDER_WAY]: yield from begun(s, r)
        u, i = s[UNDO][0], slot(s)
        if u and c['moved'] and i >= 0:                    # the shop has another host now, and the former one may be silent
            way = s[UNDER_WAY] if 'reply to an undo that was put by' in bad else None
            yield 'older undo put into the ring', put(s, UNDER_WAY, way, RING, ring(s, i, (u[0], 'kept', (u,), s[BOOT], counter(s, c))), *go('drop2', ('clear', ('sale2', r, k)))); return
        if u:                                              # one undo journal: an older undo goes first
            yield 'older undo first', put(s, *go('undo', ('sale2', r, k))); return
        yield 'sale %d.%d' % (r, k), put(s, *go('sale2', r, k))
    elif pc == 'back':                                     # an answer that was never read: its sale is undone
        r = s[RING][0][a[0]][0]; d = answers(r, c)
        if 'answer taken back without sync' in bad: yield 'answer directory NOT synced', put(s, *go('back2', *a))
        else: yield 'answer directory synced', put(s, d, sync(s[d]), PUBLISHED, at(s[PUBLISHED], r, 0), *go('back2', *a))
    elif pc == 'back2':
        i, n = a; x = s[RING][0][i]; new = ring(s, i, (x[0], 'kept') + x[2:])
        yield from refused(s, RING, new, 'back2', i, n)    # nothing else is done before the ring can be written
        yield 'record turned to "kept"', put(s, RING, new, *go('back3', i, n))
    elif pc == 'back3': yield 'ring synced', put(s, RING, sync(s[RING]), *go('back4', *a))
    elif pc == 'back4':
        i, n = a; d = answers(s[RING][0][i][0], c); yield 'answer deleted', put(s, d, write(s[d], (None, s[d][0][1])), CLIENT, n)
    elif pc == 'sale2':
        r, k = a; i = slot(s)
        if s[UNDO][0]: yield 'undo journal still occupied', put(s, *go('fail', r))
        elif i >= 0: yield 'undo journal written', put(s, UNDO, write(s[UNDO], (r, k)), *go('sale3', r, k))
        else:
            i = next((i for i, x in enumerate(s[RING][0]) if x[1] == 'told' and s[DECISIONS][0][i] is None), -1)
            old = s[RING][0][i]; d = answers(old[0], c); final = s[d][0][1]; n = ('sale2', r, k)
            if i >= 0 and final == (old[0], 'approved') and old[3] == s[BOOT] and 'unread answer confirmed to make room' not in bad:
                yield 'ring full: unread answer of the oldest told record renamed away', put(s, d, write(s[d], (final, None)), *go('back', i, ('drop', i, 0, n)))
            elif i >= 0: yield 'ring full: oldest told record to be confirmed', put(s, DECISIONS, decide(s, i, (CNF, old[2])), *go('sync decision', i, n))
            else: yield 'ring full', put(s, *go('fail', r))
    elif pc == 'sale3':
        if 'undo journal not synced' in bad: yield 'undo journal NOT synced', put(s, *go('sale4', *a))
        else: yield 'undo journal synced', put(s, UNDO, sync(s[UNDO]), *go('sale4', *a))
    elif pc == 'sale4':
        r, k = a
        for t, z, ok in exchange(s, ('sale', r, k)):
            if ok is False and c['insists']: n = ('clear', ('insist', r, k))
            elif ok: n = ('keep', r, k) if k + 1 < c['requests'][r] else ('confirm now', r) if c['now'] else ('undo', ('advice', r)) if c['chip'] else ('answer', r)
            elif ok is False: n = ('clear', ('fail', r))   # refused: the host holds nothing
            else: n = ('undo', ('fail', r))
            yield 'transaction %d.%d sent%s' % (r, k, t), put(z, *go(*n))
    elif pc == 'insist':                                   # a module says "success", for a part or for the request, and the host holds nothing
        r, k = a
        if 'success stands though nothing is held' not in bad: yield 'success turned into failure', put(s, *go('fail', r))
        else: yield 'success believed', put(s, CLIENT, ('sale', r, k + 1) if k + 1 < c['requests'][r] else ('answer', r))
    elif pc == 'advice':                                   # the chip refused what the host approved; the undo may still be owed
        for t, z, ok in exchange(s, ('advice', a[0], 0)): yield 'advice of %d.0 sent%s' % (a[0], t), put(z, *go('fail', a[0]))
    elif pc == 'keep':                                     # answer mode "0": approved, no answer yet
        r, k = a; i = slot(s)
        if i < 0: yield 'no slot', put(s, *go('undo', ('fail', r)))
        else: yield 'record stored as kept', put(s, RING, ring(s, i, (r, 'kept', ((r, k),), s[BOOT], counter(s, c))), *go('keep2', r, k))
    elif pc == 'keep2':
        n = ('sale', a[0], a[1] + 1)                       # what is replaced or given up is undone, as well as it can be
        drop = c['replaced'] or a[1] == c['given_up']
        yield 'ring synced', put(s, RING, sync(s[RING]), *go('clear', ('drop', find(s, a[0], ('kept',), (a[0], a[1])), 0, n) if drop else n))
    elif pc == 'clear': yield 'undo journal deleted', put(s, UNDO, write(s[UNDO], None), *go('clear2', a[0]))
    elif pc == 'clear2': yield 'deletion synced', put(s, UNDO, sync(s[UNDO]), CLIENT, a[0])
    elif pc == 'undo':                                     # deliver the undo that the journal names
        for t, z, ok in exchange(s, ('undo',) + s[UNDO][0]):
            yield 'undo of %d.%d sent%s' % (s[UNDO][0] + (t,)), put(z, CLIENT, ('clear', a[0]) if ok else a[0])
    elif pc == 'drop':                                     # undo a kept record
        i, k, n = a; x = s[RING][0][i]
        if k < len(x[2]):
            for t, z, ok in exchange(s, ('undo',) + x[2][k]):
                yield 'undo of %d.%d sent%s' % (x[2][k] + (t,)), put(z, CLIENT, ('drop', i, k + 1, n) if ok else ('rest', 'undo', x[2][k + 1:], n))
        else: yield 'record settled as undone', put(s, RING, ring(s, i, (x[0], 'undone') + x[2:]), *go('drop2', n))
    elif pc == 'rest':                                     # another host has answered, which may be the same one: it hears of all
        m, txs, n = a
        if c['moved'] and txs:
            for t, z, ok in exchange(s, (m,) + txs[0]): yield '%s of %d.%d sent all the same%s' % ((m,) + txs[0] + (t,)), put(z, *go('rest', m, txs[1:], n))
        yield 'the rest waits', put(s, CLIENT, n)
    elif pc == 'drop2': yield 'ring synced', put(s, RING, sync(s[RING]), CLIENT, a[0])
    elif pc == 'fail':                                     # what the request still holds is undone, then the answer
        i = find(s, a[0], ('kept',))
        yield 'failure', put(s, *(go('drop', i, 0, ('fail2', a[0])) if i >= 0 else go('fail2', a[0])))
    elif pc == 'fail2': d = answers(a[0], c); yield 'refusal written', put(s, d, write(s[d], ((a[0], 'refused'), s[d][0][1])), *go('fail3', a[0]))
    elif pc == 'fail3': d = answers(a[0], c); yield 'refusal renamed into place', put(s, d, write(s[d], (None, s[d][0][0])), *go('idle'))
    elif pc == 'confirm now':                              # a module confirms at once, before the answer
        i = slot(s); yield 'decision journal written', put(s, DECISIONS, decide(s, i, (CNF, ((a[0], 0),))), *go('now2', i, a[0]))
    elif pc == 'now2': yield 'decision journal synced', put(s, DECISIONS, sync(s[DECISIONS]), *go('clear', ('deliver', a[0], 0, ('plain', a[1]))))
    elif pc == 'plain': d = answers(a[0], c); yield 'answer without reference written', put(s, d, write(s[d], ((a[0], 'plain'), s[d][0][1])), *go('fail3', a[0]))

    # ---- the approved answer: the order that matters
    elif pc == 'answer':
        d = answers(a[0], c); new = write(s[d], ((a[0], 'approved'), s[d][0][1]))
        yield from refused(s, d, new, 'undo', ('fail', a[0]))
        yield 'answer written under its temporary name', put(s, d, new, *go('answer2', a[0]))
    elif pc == 'answer2':
        d = answers(a[0], c)
        n = 'rename' if 'rename before the ring' in bad else 'unjournal' if 'undo journal deleted before the ring' in bad else 'record'
        if 'temporary answer not synced' in bad: yield 'temporary answer NOT synced', put(s, *go(n, a[0]))
        else: yield 'temporary answer synced', put(s, d, sync(s[d]), *go(n, a[0]))
    elif pc == 'record':
        r = a[0]; txs = tuple((r, k) for k in range(c['replaced'], c['requests'][r]) if k != c['given_up'] or 'answer covers what was given up' in bad)
        old = tuple(None if x and x[1] == 'kept' and x[2][0] in txs else x for x in s[RING][0])
        i = slot(put(s, RING, (old, ()))); x = (r, 'told', txs, s[BOOT], counter(s, c))
        new = write(s[RING], at(old, i, x))
        yield from refused(s, RING, new, 'mend', s[RING][0], r)
        yield 'record stored in the ring', put(s, RING, new, NAMES, at(s[NAMES], r, c['folder'] and (i, x[4])), *go('record2', r))
    elif pc == 'mend':                                     # the ring as it was, before anything is sent or answered
        if 'undo while the ring is in doubt' in bad: yield 'ring NOT mended', put(s, *go('undo', ('fail', a[1]))); return
        new = write(s[RING], a[0])
        yield from refused(s, RING, new, 'mend', *a)
        yield 'ring written as it was, and synced', put(s, RING, sync(new), *go('undo', ('fail', a[1])))
    elif pc == 'record2':
        n = 'rename' if 'undo journal deleted before the ring' in bad else 'unjournal'
        yield 'ring synced', put(s, RING, sync(s[RING]), *go(n, a[0]))
    elif pc == 'unjournal':
        n = ('record', a[0]) if 'undo journal deleted before the ring' in bad else ('idle',) if 'rename before the ring' in bad else ('rename', a[0])
        yield from refused(s, UNDO, write(s[UNDO], None), 'withdraw', a[0])
        yield 'undo journal deleted', put(s, UNDO, write(s[UNDO], None), *go('clear2', n))
    elif pc == 'withdraw':                                 # the answer cannot be put into place
        r = a[0]; d = answers(r, c); i = find(s, r, ('told', 'kept')); x = s[RING][0][i]; new = ring(s, i, (x[0], 'kept') + x[2:])
        yield from refused(s, RING, new, 'withdraw', r)
        if 'withdrawn answer deleted before the ring' in bad: yield 'temporary answer deleted', put(s, d, sync(((None, s[d][0][1]), ())), *go('withdraw2', r))
        else: yield 'record turned to "kept", and synced', put(s, RING, sync(new), *go('withdraw3', r))
    elif pc == 'withdraw2':
        r = a[0]; i = find(s, r, ('told', 'kept')); x = s[RING][0][i]
        yield 'record turned to "kept", and synced', put(s, RING, sync(ring(s, i, (x[0], 'kept') + x[2:])), *go('withdraw3', r))
    elif pc == 'withdraw3':
        d = answers(a[0], c); n = ('fail', a[0]); yield 'temporary answer deleted', put(s, d, write(s[d], (None, s[d][0][1])), *go(*(('undo', n) if s[UNDO][0] else n)))
    elif pc == 'rename':
        r = a[0]; d = answers(r, c)
        yield from refused(s, d, s[d], 'withdraw', r)
        yield 'ANSWER RENAMED INTO PLACE', put(s, d, write(s[d], (None, s[d][0][0])), PUBLISHED, at(s[PUBLISHED], r, 1), *go('rename2', r))
    elif pc == 'rename2':
        d = answers(a[0], c); n = ('record', a[0]) if 'rename before the ring' in bad else ('idle',)
        yield 'answer directory synced', put(s, d, sync(s[d]), *go(*n))

    # ---- CNF and NCN
    elif pc in ('CNF', 'NCN'):
        r = a[0]; op = CNF if pc == 'CNF' else NCN; i = find(s, r, ('told', 'confirmed', 'undone'), (r, c['replaced'])); word = s[POS][r][1]
        if i >= 0:
            f, x = s[DECISIONS][0][i], s[RING][0][i]
            had = f[0] if f else {'told': 0, 'confirmed': CNF, 'undone': NCN}[x[1]]
        else: had = CNF if has_left(s, c, r) else DENIED    # gone from the ring: it was confirmed, or settled long ago
        ack = put(s, POS, at(s[POS], r, (TOLD, op + 2)), *go('idle'))
        if had == 0 and 'status before the decision journal' in bad: yield 'STATUS FILE WRITTEN', put(ack, *go('word', op, i))
        elif had == 0: yield 'decision journal written', put(s, DECISIONS, decide(s, i, (op, x[2])), *go('word2', op, i, r))
        elif had == op: yield 'status file written again', ack
        else: yield 'opposite word refused', put(s, POS, at(s[POS], r, (TOLD, word if word in (CNF_OK, NCN_OK) else DENIED)), *go('idle'))
    elif pc == 'word': yield 'decision journal written', put(s, DECISIONS, decide(s, a[1], (a[0], s[RING][0][a[1]][2])), *go('sync decision', a[1], ('idle',)))
    elif pc == 'word2':
        yield from refused(s, DECISIONS, s[DECISIONS], 'unword', a[1])
        yield 'decision journal synced', put(s, DECISIONS, sync(s[DECISIONS]), *go('word3', *a))
    elif pc == 'unword':                                   # no decision without the disk: the POS will repeat its word
        new = decide(s, a[0], None)
        yield from refused(s, DECISIONS, new, 'unword', a[0])
        yield 'decision journal deleted, and synced', put(s, DECISIONS, sync(new), *go('idle'))
    elif pc == 'word3':
        op, i, r = a; yield 'STATUS FILE WRITTEN', put(s, POS, at(s[POS], r, (TOLD, op + 2)), *go('deliver', i, 0, ('idle',)))
    elif pc == 'sync decision': yield 'decision journal synced', put(s, DECISIONS, sync(s[DECISIONS]), *go('deliver', a[0], 0, a[1]))
    elif pc == 'deliver':                                  # to the host, then the ring, then the journal
        i, k, n = a; op, txs = s[DECISIONS][0][i]; x = s[RING][0][i]
        if k < len(txs):
            for t, z, ok in exchange(s, (('confirm', 'undo')[op - 1],) + txs[k]):
                yield '%s of %d.%d sent%s' % ((('confirmation', 'undo')[op - 1],) + txs[k] + (t,)), put(z, CLIENT, ('deliver', i, k + 1, n) if ok else ('rest', ('confirm', 'undo')[op - 1], txs[k + 1:], ('fail', n[1]) if n[0] == 'sale2' else n))
        elif 'decision journal deleted before the ring' in bad and x and x[2] == txs:
            yield 'decision journal deleted', put(s, DECISIONS, sync(decide(s, i, None)), *go('late settle', i, op, n))
        elif x and x[2] == txs: yield 'record settled', put(s, RING, ring(s, i, (x[0], ('confirmed', 'undone')[op - 1]) + x[2:]), *go('deliver2', i, n))
        else: yield 'no record to settle', put(s, *go('deliver3', i, n))
    elif pc == 'late settle':
        i, op, n = a; x = s[RING][0][i]; yield 'record settled', put(s, RING, sync(ring(s, i, (x[0], ('confirmed', 'undone')[op - 1]) + x[2:])), CLIENT, n)
    elif pc == 'deliver2': yield 'ring synced', put(s, RING, sync(s[RING]), *go('deliver3', *a))
    elif pc == 'deliver3': yield 'decision journal deleted', put(s, DECISIONS, decide(s, a[0], None), *go('deliver4', a[1]))
    elif pc == 'deliver4': yield 'deletion synced', put(s, DECISIONS, sync(s[DECISIONS]), CLIENT, a[0])

    # ---- start-up
    elif pc == 'shut': yield 'the key is put right', put(s, *go('start'))
    elif pc == 'start':
        s = put(s, UNDER_WAY, None)
        if 'no sync at start-up' in bad: yield 'start-up', put(s, *go('start2', ANSWERS))
        else: yield 'start-up: every file synced before it is read', put(s, UNDO, sync(s[UNDO]), RING, sync(s[RING]), DECISIONS, sync(s[DECISIONS]), *go('start1', ANSWERS))
    elif pc == 'start1': yield 'answer directory synced', put(s, a[0], sync(s[a[0]]), *go('start2', a[0]))
    elif pc == 'start2':
        d = a[0]; tmp, final = s[d][0]
        i = find(s, tmp[0], ('told',)) if tmp and tmp[1] == 'approved' else -1
        if i >= 0 and s[DECISIONS][0][i] is None:
            x = s[RING][0][i]
            if x[3] == s[BOOT] or 'temporary answer always means undo' in bad:
                if 'temporary answer deleted before the ring' in bad: yield 'temporary answer deleted', put(s, d, sync((None, final) and ((None, final), ())), *go('start4', i, d))
                else: yield 'never renamed: record turned to "kept"', put(s, RING, ring(s, i, (x[0], 'kept') + x[2:]), PUBLISHED, at(s[PUBLISHED], x[0], 0), *go('start3', d))
            else: yield 'power was cut: answer moved into place', put(s, d, write(s[d], (None, tmp)), PUBLISHED, at(s[PUBLISHED], tmp[0], 2), *go('start3', d))
        elif tmp: yield 'stale temporary answer deleted', put(s, d, write(s[d], (None, final)), *go('start3', d))
        elif d == ANSWERS and c['second']: yield 'first directory done', put(s, *go('start1', ANSWERS_2))
        elif s[UNDO][0] and (any(x and s[UNDO][0] in x[2] for x in s[RING][0]) or any(f and s[UNDO][0] in f[1] for f in s[DECISIONS][0])):
            yield 'undo journal covered by a record: deleted', put(s, UNDO, write(s[UNDO], None), *go('start3', d))
        else: yield 'start-up done', put(s, *go('idle'))
    elif pc == 'start3': yield 'synced', put(s, UNDO, sync(s[UNDO]), RING, sync(s[RING]), a[0], sync(s[a[0]]), *go('start2', a[0]))
    elif pc == 'start4':
        x = s[RING][0][a[0]]; yield 'record turned to "kept"', put(s, RING, ring(s, a[0], (x[0], 'kept') + x[2:]), *go('start3', a[1]))

def pos(s, c):
    for r, (phase, word) in enumerate(s[POS]):
        d = answers(r, c); tmp, final = s[d][0]
        if phase == 0:                                     # next request, also while an earlier answer lies unread
            waits = any(p in (0, WAIT) and answers(q, c) == d for q, (p, w) in enumerate(s[POS][:r]))
            if s[REQUEST] is None and not waits and not (c['full'] and any(w in (CNF, NCN) for p, w in s[POS])):
                yield 'POS writes request %d' % r, put(s, REQUEST, ('sale', r), POS, at(s[POS], r, (WAIT, 0)))
            continue
        if phase in (WAIT, GONE) and final and final[0] == r:
            yield 'POS takes answer %d: %s' % final, put(s, d, write(s[d], (tmp, None)), POS, at(s[POS], r, ({'approved': TOLD, 'refused': REFUSED, 'plain': REFUSED}[final[1]], 0)))
        if phase == WAIT and s[REQUEST] != ('sale', r): yield 'POS gives up waiting for %d' % r, put(s, POS, at(s[POS], r, (GONE, 0)))
        if phase == TOLD:
            say = lambda w: put(s, POS, at(s[POS], r, (TOLD, w)))
            if word in (0, NOTHING):
                yield 'POS settles on CNF for %d' % r, say(CNF)
                yield 'POS settles on NCN for %d' % r, say(NCN)
                if not word: yield 'POS says nothing about %d' % r, say(NOTHING)
            elif s[REQUEST] is None and not (s[CLIENT][0] in ('CNF', 'NCN', 'word2', 'word3') and r in s[CLIENT]):
                if word in (CNF, NCN): yield 'POS writes %s %d' % (('CNF', 'NCN')[word - 1], r), put(s, REQUEST, (('CNF', 'NCN')[word - 1], r))
                elif c['again'] and word in (CNF_OK, NCN_OK):
                    for w in ('CNF', 'NCN'): yield 'POS writes %s %d after all' % (w, r), put(s, REQUEST, (w, r))

def late(s, c):
    for m in s[LATE]: yield 'delayed %s of %d.%d reaches the host' % m, put(s, BOOKS, host(s[BOOKS], m)[0], LATE, s[LATE] - {m})

def technician(s, c):
    """What he does with the program's folder, once. He leaves a folder only when nothing is owed to the host."""
    none = ((None,) * len(s[RING][0]), ()); new = UNDO, (None, ()), RING, none, DECISIONS, none
    made = sum(p > 0 for p, w in s[POS]); start = CLIENT, ('start',)
    if not s[FOLDER] and c['folder'] == 'another key':
        if 'journals of another key put aside' in c['sabotage']: yield '*** ANOTHER KEY, the journals put aside', put(s, *new, *start, FOLDER, (0, 0))
        else: yield '*** ANOTHER KEY, which opens nothing: the start ends', put(s, CLIENT, ('shut',), FOLDER, (0, 0))
    elif not at_rest(s): return
    elif not s[FOLDER] and c['folder'] == 'a new one': yield '*** A NEW FOLDER', put(s, *new, *start, FOLDER, (0, made))
    elif not s[FOLDER] and c['folder'] == 'an older copy':
        if made and not any(x and x[1] == 'told' for x in s[RING][0]): yield 'the folder is copied', put(s, FOLDER, (made, s[RING][0], ()))
    elif len(s[FOLDER]) == 3: yield '*** THE COPY IS PUT BACK', put(s, RING, (s[FOLDER][1], ()), *start, FOLDER, (s[FOLDER][0], made))

def faults(s, c):
    kill, power, net, disk = s[LEFT]
    if kill and s[CLIENT] != ('start',): yield '*** PROCESS KILLED', put(s, CLIENT, ('start',), LEFT, (kill - 1, power, net, disk))
    if power:
        files = UNDO, RING, DECISIONS, ANSWERS, ANSWERS_2
        for left in product(*((s[f][0],) + s[f][1] for f in files)):
            z = put(s, *(x for f, content in zip(files, left) for x in (f, (content, ()))))
            yield '*** POWER CUT', put(z, CLIENT, ('start',), REQUEST, None, LEFT, (kill, power - 1, net, disk), PUBLISHED, tuple(2 * (p > 0) for p in s[PUBLISHED]), BOOT, s[BOOT] + 1)

def at_rest(s):
    return s[CLIENT] == ('idle',) and not (s[REQUEST] or s[UNDO][0] or s[LATE] or any(s[DECISIONS][0]) or any(x and x[1] == 'kept' for x in s[RING][0]))

def agree(s, c):
    first, end = s[FOLDER] if len(s[FOLDER]) == 2 else (0, 0)
    for r, (phase, word) in enumerate(s[POS]):
        if first <= r < end and word not in (CNF_OK, NCN_OK): continue   # this folder never made it, and must not vouch for it
        for k, h in enumerate(s[BOOKS][r]):
            full = {2} if c['full'] else set()             # a full ring confirms the oldest record that was told
            if k < c['replaced'] or k == c['given_up']: want, why = {0, 3}, 'it was replaced or given up'
            elif c['now']: want, why = {0, 2, 3}, 'confirmed at once'
            elif word == CNF_OK: want, why = {2}, 'CNF was acknowledged'
            elif word == NCN_OK: want, why = {0, 3}, 'NCN was acknowledged'
            elif word == DENIED: want, why = full, 'the POS was refused its word'
            elif word in (CNF, NCN): want, why = {1, word + 1} | full, 'the POS is about to say its word'
            elif phase == TOLD: want, why = {1} | full, 'the POS has read "approved"'
            elif phase == REFUSED: want, why = {0, 3}, 'the POS has read a refusal'
            elif s[PUBLISHED][r] == 2: want, why = {1} | full, 'the power was cut, the POS may have read "approved"'
            elif s[answers(r, c)][0][1] == (r, 'approved'): want, why = {1}, '"approved" lies there for the POS'
            else: want, why = {0, 3}, 'the POS never read "approved"'
            if h not in want: return '%s, but transaction %d.%d is %s at the host' % (why, r, k, HOST[h])

def explore(requests=(1,), second=(), slots=2, faults_=(1, 1, 1), full=0, again=0, now=0, replaced=0, given_up=None, chip=0, insists=0, moved=0, slow=0, folder='', sabotage='', live=False):
    c = dict(folder=folder, moved=moved, slow=slow, second=second, replaced=replaced, given_up=given_up, requests=requests, full=full, again=again, now=now, chip=chip, insists=insists, sabotage=(sabotage,))
    global FORGETFUL, BOOKS_ADVICE, OLD_COPY, NUMBERS_MEET, ANY_HOST; OLD_COPY = folder == 'an older copy'
    NUMBERS_MEET = sabotage == 'numbers run ahead of the clock'
    ANY_HOST = sabotage == 'any host settles a sale'
    FORGETFUL = sabotage == 'host forgets an undo of an unknown transaction'
    BOOKS_ADVICE = sabotage == 'host books the advice of a refused sale'
    n = len(requests); none = (None,) * slots
    s0 = (('idle',), (None, ()), (none, ()), (none, ()), ((None, None), ()), ((None, None), ()), None, ((0, 0),) * n, tuple((0,) * k for k in requests), frozenset(), (faults_ + (0,))[:4], (0,) * n, 0, (), ('',) * n, None)
    seen, todo, rest, back = {s0: None}, deque([s0]), [], {}
    def trace(s, why):
        steps = [why]
        while seen[s]: s, t = seen[s]; steps.append(t)
        return steps[::-1]
    while todo:
        s = todo.popleft(); moves = 0
        try:
            if at_rest(s):
                rest.append(s); e = agree(s, c)
                if e: raise Violation(e)
            for f in (client, pos, late, faults, technician):
                for t, z in f(s, c):
                    moves += f not in (faults, technician)
                    if live and f not in (faults, technician): back.setdefault(z, []).append(s)
                    if z not in seen: seen[z] = (s, t); todo.append(z)
            if not moves and not at_rest(s): raise Violation('nothing can move, and work is left')
        except Violation as e: return len(seen), len(rest), trace(s, 'VIOLATION: %s' % e)
    if live:                                               # from every state, rest is reachable without a further fault
        ok, todo = set(rest), deque(rest)
        while todo:
            for p in back.get(todo.popleft(), ()):
                if p not in ok: ok.add(p); todo.append(p)
        for s in seen:
            if s not in ok: return len(seen), len(rest), trace(s, 'VIOLATION: rest cannot be reached any more')
    return len(seen), len(rest), None

SCENARIOS = [                                              # faults: kills, power cuts, network faults, refusals of the disk
    ('one sale', dict(faults_=(2, 1, 1), live=True)),
    ('one sale, more faults', dict(faults_=(2, 2, 2), live=True)),
    ('one sale, the word repeated or reversed', dict(faults_=(1, 1, 1), again=1)),
    ('one sale of two host transactions', dict(requests=(2,), faults_=(2, 1, 1), live=True)),
    ('the same, the second replaces the first', dict(requests=(2,), faults_=(2, 1, 1), replaced=1, live=True)),
    ('three, the second approved and given up', dict(requests=(3,), slots=3, faults_=(1, 1, 1), given_up=1, live=True)),
    ('a module confirms at once', dict(faults_=(2, 1, 1), now=1, live=True)),
    ('the chip refuses what the host approved', dict(faults_=(2, 1, 1), chip=1, live=True)),
    ('a payment or a sale is refused, and called a success', dict(requests=(2,), faults_=(1, 1, 1), insists=1, live=True)),
    ('one sale, and the disk refuses', dict(faults_=(1, 1, 1, 2), live=True)),
    ('two host transactions, and the disk refuses', dict(requests=(2,), faults_=(1, 1, 1, 1), live=True)),
    ('two sales, and the disk refuses', dict(requests=(1, 1), faults_=(1, 1, 0, 1), live=True)),
    ('two sales, the first perhaps unread or undecided', dict(requests=(1, 1), faults_=(2, 1, 1))),
    ('a sale of two host transactions, then another sale', dict(requests=(2, 1), faults_=(1, 1, 0), live=True)),
    ('two sales with a ring of one slot', dict(requests=(1, 1), slots=1, faults_=(1, 1, 0), full=1, live=True)),
    ('two POS, one sale each', dict(requests=(1, 1), second=(1,), faults_=(1, 1, 0))),
    ('two POS with a ring of one slot', dict(requests=(1, 1), second=(1,), slots=1, faults_=(1, 1, 0, 1), full=1, live=True)),
    ('two sales, the second at another host', dict(requests=(1, 1), faults_=(1, 1, 1), moved=1)),
    ('the same, and the first is one of two transactions', dict(requests=(2, 1), faults_=(1, 0, 1), moved=1)),
    ('two sales at two hosts, and replies that nobody waits for', dict(requests=(1, 1), faults_=(2, 0, 1), moved=1, slow=1, live=True)),
    ('two sales, and replies that nobody waits for', dict(requests=(1, 1), faults_=(1, 1, 0), slow=1, live=True)),
    ('one sale, and a start with another key', dict(faults_=(1, 1, 1), folder='another key', live=True)),
    ('a new folder, then another sale', dict(requests=(1, 1), slots=1, faults_=(1, 0, 1), full=1, folder='a new one', live=True)),
    ('three sales, and an older copy of the folder', dict(requests=(1, 1, 1), slots=1, faults_=(0, 0, 0), full=1, folder='an older copy', live=True)),
]
SABOTAGE = [
    ('undo journal deleted before the ring', {}),
    ('rename before the ring', {}),
    ('status before the decision journal', {}),
    ('decision journal deleted before the ring', dict(requests=(1, 1), slots=1, full=1)),
    ('temporary answer deleted before the ring', {}),
    ('temporary answer not synced', {}),
    ('undo journal not synced', {}),
    ('no sync at start-up', {}),
    ('temporary answer always means undo', {}),
    ('host forgets an undo of an unknown transaction', {}),
    ('host books the advice of a refused sale', dict(chip=1)),
    ('success stands though nothing is held', dict(requests=(2,), insists=1)),
    ('answer covers what was given up', dict(requests=(3,), slots=3, faults_=(0, 0, 1), given_up=1)),
    ('unread answer confirmed to make room', dict(requests=(1, 1), second=(1,), slots=1, full=1)),
    ('answer taken back without sync', dict(requests=(1, 1))),
    ('answer taken back after a power cut', dict(requests=(1, 1))),
    ('undo while the ring is in doubt', dict(faults_=(1, 1, 1, 2))),
    ('withdrawn answer deleted before the ring', dict(faults_=(1, 1, 1, 2))),
    ('any host settles a sale', dict(requests=(1, 1), moved=1)),
    ('reply to an undo that was put by', dict(requests=(1, 1), faults_=(2, 0, 0), moved=1, slow=1)),
    ('journals of another key put aside', dict(folder='another key')),
    ('any unknown word counts as confirmed', dict(folder='a new one')),
    ('a ring that was full vouches for every word', dict(requests=(1, 1, 1), slots=1, faults_=(0, 0, 0), full=1, folder='an older copy')),
    ('numbers run ahead of the clock', dict(requests=(1, 1, 1), faults_=(0, 0, 0), full=1, folder='an older copy')),
]

def main():
    verbose = '-v' in sys.argv; start = time.time(); total = bad = 0
    for name, kw in SCENARIOS:
        t = time.time(); n, rest, err = explore(**kw); total += n; bad += err is not None
        print('%-58s %8d states %6d at rest  %5.1f s  %s' % (name, n, rest, time.time() - t, 'VIOLATED' if err else 'holds'))
        if err: print('    ' + '\n    '.join(err))
    print('%d states in all\n\nSabotage: each must be caught' % total)
    for name, kw in SABOTAGE:
        n, rest, err = explore(sabotage=name, **kw); bad += err is None
        print('%-58s %8d states  %s' % (name, n, err[-1] if err else 'NOT CAUGHT'))
        if err and verbose: print('    ' + '\n    '.join(err))
    print('\n%.1f s, %s' % (time.time() - start, 'FAILED' if bad else 'all as it should be'))
    return bad > 0

if __name__ == '__main__': sys.exit(main())
