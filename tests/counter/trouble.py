#!/usr/bin/env python3
"""Lives the modules' cases again, on days on which something goes wrong by chance.

  tests/counter/trouble.py                                         a test of each module
  tests/counter/trouble.py --kind host --seconds 600 marlo jasko   test after test of these modules, as long as that

It takes the test programs that are built. A day that fails is told with the command that lives it alone.
"""
import argparse, os, random, re, subprocess, sys, threading, time
from collections import Counter
from pathlib import Path

KINDS = ['host', 'request', 'operator']
ENDING = '_counter_test'

parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
parser.add_argument('--build', type=Path, default=Path('build/sanitize'))
parser.add_argument('--kind', choices=KINDS, help='all three without it')
parser.add_argument('--seed', type=int, default=1)
parser.add_argument('--seconds', type=int, default=0)
parser.add_argument('--jobs', type=int, default=os.cpu_count())
parser.add_argument('modules', nargs='*')
args = parser.parse_args()


def tests_of(program):
    listed = subprocess.run([program, '--gtest_list_tests'], capture_output=True, text=True, check=True).stdout
    suite, tests = '', []
    for line in listed.splitlines()[1:]:
        name = line.split()[0]
        if line.startswith(' '):
            tests.append((program, suite + name))
        else:
            suite = name
    random.Random(args.seed).shuffle(tests)
    return tests


def work():
    """Round after round, each with another test of every module."""
    programs = sorted(args.build.glob('modules/**/*' + ENDING))
    modules = [tests_of(p) for p in programs if not args.modules or p.name.removesuffix(ENDING) in args.modules]
    # The good day before them costs as much as one, so there are three.
    kinds = [args.kind] * 3 if args.kind else KINDS
    end, number = time.time() + args.seconds, 0
    while modules:
        for tests in modules:
            if args.seconds and time.time() > end:
                return
            yield *tests[number % len(tests)], [f'{kind} {args.seed + 3 * number + i}' for i, kind in enumerate(kinds)]
        number += 1
        if not args.seconds:
            return


def live(program, test, days):
    run = subprocess.run([program, '--gtest_filter=' + test], env=os.environ | {'COUNTER_TROUBLE': ' ; '.join(days)},
                         stdout=subprocess.PIPE, stderr=subprocess.STDOUT, text=True, errors='replace')
    lived.update(re.findall(r'^lives (\w+)', run.stdout, re.M))
    if run.returncode == 0:
        return
    bad = re.findall(r'^bad day "((\w+).*?)"', run.stdout, re.M)
    failed.update([kind for _, kind in bad] or ['good'])
    again = ''.join(f'again: COUNTER_DAY="{day}" {program} --gtest_filter={test}\n' for day, _ in bad)
    print(run.stdout + again, flush=True)


def worker():
    while True:
        with lock:
            job = next(jobs, None)
        if not job:
            return
        live(*job)


lived, failed, lock, jobs = Counter(), Counter(), threading.Lock(), work()
workers = [threading.Thread(target=worker) for _ in range(args.jobs)]
for thread in workers:
    thread.start()
for thread in workers:
    thread.join()
print(f'days lived: {dict(lived)}, failed: {dict(failed)}')
sys.exit(not lived or bool(failed))
